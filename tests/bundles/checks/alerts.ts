import assert from 'node:assert/strict';

import type { Checks } from './check';

export const alerts: Checks = {
  'a message that appeared in the background is still visible when the user returns': {
    kind: 'android',
    async run({ phone, openPage }) {
      await openPage('FriendDetail');
      await phone.press('加入黑名单');
      await phone.waitUntil(() => phone.alerts.press('加入'));
      phone.leaveApp();
      await phone.passTime(5000);
      phone.returnToApp();
      await phone.passTime(1000);
      assert.equal(phone.alerts.text, '提示 已加入黑名单');
    },
  },
};

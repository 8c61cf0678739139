import assert from 'node:assert/strict';

import type { Checks } from './check';

export const alerts: Checks = {
  'what is told while people are in another app stands there when they are back': {
    on: 'android',
    async run({ phone, open }) {
      await open('FriendDetail');
      await phone.press('加入黑名单');
      await phone.until(() => phone.alerts.press('加入'));
      phone.leave();
      await phone.pass(5000);
      phone.comeBack();
      await phone.pass(1000);
      assert.equal(phone.alerts.words, '提示 已加入黑名单');
    },
  },
};

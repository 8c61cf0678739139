import assert from 'node:assert/strict';

import type { Checks } from './check';

/**
 * `PermissionDialog` fails every test in which the app doesn't explain a permission. This test also expects the
 * explanation to disappear.
 */
export const permissionPurpose: Checks = {
  'hides the explanation of a permission after the user has answered': {
    kind: 'android',
    async run({ phone, openPage }) {
      await openPage('Contacts');
      await phone.press('电话薄');
      await phone.waitForText('通讯录为空或暂无有效手机号');
      assert.equal(phone.permissionDialog.shownCount, 1);
      assert(!phone.permissionDialog.isPurposeVisible(), 'the explanation is still visible');
    },
  },
};

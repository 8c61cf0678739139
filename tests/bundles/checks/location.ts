import assert from 'node:assert/strict';

import type { Checks } from './check';

export const location: Checks = {
  'the map picker also finds the location when it opens a second time': {
    kind: 'ios',
    async run({ phone, openPage }) {
      await openPage('MapPicker');
      await phone.press('返回');
      await phone.press('打开');
      await phone.waitForText('附近地址');
    },
  },
  'the map shows the location that was found while the map was loading': {
    kind: 'android',
    async run({ phone, openPage }) {
      await openPage('MapPicker');
      await phone.passTime(5000);
      assert.equal(phone.map.camera?.target.latitude.toFixed(1), '26.6');
    },
  },
  'after a refusal, asks for the location only when the user taps 重新定位': {
    kind: 'android',
    async run({ phone, openPage }) {
      phone.geolocation.isAllowed = false;
      for (const name of phone.storage.keys()) if (/search_|current_city/.test(name)) phone.storage.delete(name);
      await openPage('MainTabs/Home');
      await phone.waitForText('重新定位');
      assert.equal(phone.geolocation.dialogCount, 1);
      await phone.press('重新定位');
      await phone.waitForText('未授予定位权限');
      assert.equal(phone.geolocation.dialogCount, 2);
    },
  },
};

import assert from 'node:assert/strict';

import type { Checks } from './check';

export const place: Checks = {
  'the picker finds the place each time it opens': {
    on: 'ios',
    async run({ phone, open }) {
      await open('MapPicker');
      await phone.press('返回');
      await phone.press('打开');
      await phone.read('附近地址');
    },
  },
  'the map stays where it was moved while it loaded': {
    on: 'android',
    async run({ phone, open }) {
      await open('MapPicker');
      await phone.pass(5000);
      assert.equal(phone.map.camera?.target.latitude.toFixed(1), '26.6');
    },
  },
  'whoever refuses their place is asked again only when they press for it': {
    on: 'android',
    async run({ phone, open }) {
      phone.position.isAllowed = false;
      for (const name of phone.stored.keys()) if (/search_|current_city/.test(name)) phone.stored.delete(name);
      await open('MainTabs/Home');
      await phone.read('重新定位');
      assert.equal(phone.position.questions, 1);
      await phone.press('重新定位');
      await phone.read('未授予定位权限');
      assert.equal(phone.position.questions, 2);
    },
  },
};

import assert from 'node:assert/strict';

import type { Checks } from './check';

export const media: Checks = {
  'a film goes on through a new message, and after another app': {
    on: 'android',
    async run({ phone, sandbox, open }) {
      await open('MainTabs/Video');
      assert(await phone.until(({ films }) => films.arePlaying));
      sandbox.platform.happen('许佳宁给林晓雨发一条消息');
      await phone.pass(3000);
      assert(phone.films.arePlaying, 'the message has stopped it');
      phone.leave();
      await phone.pass(5000);
      phone.comeBack();
      await phone.pass(3000);
      assert(phone.films.arePlaying, 'the other app has stopped it');
    },
  },
  'whoever allowed the camera only the last time is asked again': {
    on: 'android',
    async run({ phone, open }) {
      phone.camera.isOver = true;
      await open('ScanCode');
    },
  },
};

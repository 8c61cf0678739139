import assert from 'node:assert/strict';

import type { Checks } from './check';

export const media: Checks = {
  'a film goes on through a new message, and after another app': {
    kind: 'android',
    async run({ phone, sandbox, openPage }) {
      await openPage('MainTabs/Video');
      assert(await phone.waitUntil(({ videoPlayers }) => videoPlayers.isAnyPlaying));
      sandbox.server.triggerEvent('许佳宁给林晓雨发一条消息');
      await phone.passTime(3000);
      assert(phone.videoPlayers.isAnyPlaying, 'the message has stopped it');
      phone.leaveApp();
      await phone.passTime(5000);
      phone.returnToApp();
      await phone.passTime(3000);
      assert(phone.videoPlayers.isAnyPlaying, 'the other app has stopped it');
    },
  },
  'whoever allowed the camera only the last time is asked again': {
    kind: 'android',
    async run({ phone, openPage }) {
      phone.camera.hasExpired = true;
      await openPage('ScanCode');
    },
  },
};

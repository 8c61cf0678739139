import assert from 'node:assert/strict';

import type { Checks } from './check';

export const media: Checks = {
  'a video continues after a new message and after a visit to another app': {
    kind: 'android',
    async run({ phone, sandbox, openPage }) {
      await openPage('MainTabs/Video');
      assert(await phone.waitUntil(({ videoPlayers }) => videoPlayers.isAnyPlaying));
      sandbox.server.triggerEvent('许佳宁给林晓雨发一条消息');
      await phone.passTime(3000);
      assert(phone.videoPlayers.isAnyPlaying, 'the new message has stopped the video');
      phone.leaveApp();
      await phone.passTime(5000);
      phone.returnToApp();
      await phone.passTime(3000);
      assert(phone.videoPlayers.isAnyPlaying, "the video didn't continue after the visit to another app");
    },
  },
  'asks for the camera again if the user has allowed it only once': {
    kind: 'android',
    async run({ phone, openPage }) {
      phone.camera.hasExpired = true;
      await openPage('ScanCode');
    },
  },
};

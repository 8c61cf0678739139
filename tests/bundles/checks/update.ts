import assert from 'node:assert/strict';

import { Releases } from '../../../sandbox/website/Releases';
import type { Checks } from './check';

export const update: Checks = {
  'the app can be used while an update is downloading': {
    kind: 'android',
    async run({ phone, sandbox, openPage }) {
      sandbox.server.getState(Releases).newest = { versionCode: 2, apkUrl: 'https://lumora.example/lumora.apk' };
      await openPage('ConsumptionTrajectory');
      assert(await phone.waitUntil(({ alerts }) => alerts.press('立即更新')));
      await phone.press('查看本期我的分红订单');
      await phone.waitForText('冻结原因：');
    },
  },
};

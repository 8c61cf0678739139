import assert from 'node:assert/strict';

import { Releases } from '../../../sandbox/website/Releases';
import type { Checks } from './check';

export const update: Checks = {
  'the app goes on while an update comes': {
    on: 'android',
    async run({ phone, sandbox, open }) {
      sandbox.platform.of(Releases).newest = { versionCode: 2, apkUrl: 'https://lumora.example/lumora.apk' };
      await open('ConsumptionTrajectory');
      assert(await phone.until(({ alerts }) => alerts.press('立即更新')));
      await phone.press('查看本期我的分红订单');
      await phone.read('冻结原因：');
    },
  },
};

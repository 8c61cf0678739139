import assert from 'node:assert/strict';

import { CODE_IN_PHOTO } from '../expoModules';
import type { Checks } from './check';

export const photoCodes: Checks = {
  "reads a QR code in a photo on phones without Google's services": {
    kind: 'android',
    async run({ phone, openPage }) {
      await openPage('ScanCode');
      await phone.press('相册');
      await phone.waitUntil(({ alerts }) => alerts.text !== undefined);
      assert.equal(phone.alerts.text, `扫描成功 内容：${CODE_IN_PHOTO}`);
    },
  },
};

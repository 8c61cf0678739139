import assert from 'node:assert/strict';

import { CODE_IN_PHOTO } from '../expoModules';
import type { Checks } from './check';

export const codes: Checks = {
  "a code in a photo is read on phones without Google's store": {
    on: 'android',
    async run({ phone, open }) {
      await open('ScanCode');
      await phone.press('相册');
      await phone.until(({ alerts }) => alerts.words !== undefined);
      assert.equal(phone.alerts.words, `扫描成功 内容：${CODE_IN_PHOTO}`);
    },
  },
};

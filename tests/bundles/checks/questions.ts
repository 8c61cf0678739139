import assert from 'node:assert/strict';

import type { Checks } from './check';

/** Each question sees for itself whether it is explained, on every page: `Question.ts`. */
export const questions: Checks = {
  'people read what Android asks them for': {
    on: 'android',
    async run({ phone, open }) {
      await open('Contacts');
      await phone.press('电话薄');
      await phone.read('通讯录为空或暂无有效手机号');
      assert.equal(phone.question.asked, 1);
      assert(!phone.question.isExplained(), 'what it was for still stands there');
    },
  },
};

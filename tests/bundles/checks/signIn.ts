import assert from 'node:assert/strict';

import type { Checks } from './check';

export const signIn: Checks = {
  'an iPhone without WeChat sends nobody to install it': {
    on: 'ios',
    async run({ phone, open }) {
      phone.wechat.isInstalled = false;
      await assert.rejects(open('Login'), /"微信登录" never stands there/);
      await phone.read('苹果登录');
    },
  },
};

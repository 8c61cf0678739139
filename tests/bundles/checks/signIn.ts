import assert from 'node:assert/strict';

import type { Checks } from './check';

export const signIn: Checks = {
  'an iPhone without WeChat sends nobody to install it': {
    kind: 'ios',
    async run({ phone, openPage }) {
      phone.wechat.isInstalled = false;
      await assert.rejects(openPage('Login'), /"微信登录" never stands there/);
      await phone.waitForText('苹果登录');
    },
  },
};

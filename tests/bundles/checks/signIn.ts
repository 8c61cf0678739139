import assert from 'node:assert/strict';

import type { Checks } from './check';

export const signIn: Checks = {
  'hides the sign-in with WeChat on an iPhone without WeChat': {
    kind: 'ios',
    async run({ phone, openPage }) {
      phone.wechat.isInstalled = false;
      await assert.rejects(openPage('Login'), /"微信登录" never appeared/);
      await phone.waitForText('苹果登录');
    },
  },
};

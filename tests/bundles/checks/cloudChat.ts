import type { Checks } from './check';

export const cloudChat: Checks = {
  "shows an error when the chat service can't be reached": {
    kind: 'android',
    usesCloudChat: true,
    async run({ phone, openPage }) {
      await openPage('MainTabs/Home');
      await phone.press('消息');
      for (const press of ['重试', '重试']) {
        await phone.passTime(30_000);
        await phone.waitForText('消息服务暂时连接不上');
        await phone.press(press);
      }
    },
  },
};

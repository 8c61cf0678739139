import type { Checks } from './check';

export const touches: Checks = {
  'a button answers while a thumb rests beside it': {
    kind: 'ios',
    async run({ phone, openPage }) {
      await openPage('Orders');
      phone.screen.tapWithSecondFinger(/^筛选/);
      await phone.waitForText('开始日期');
    },
  },
};

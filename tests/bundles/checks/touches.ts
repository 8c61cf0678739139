import type { Checks } from './check';

export const touches: Checks = {
  'a button responds while another finger rests on the screen': {
    kind: 'ios',
    async run({ phone, openPage }) {
      await openPage('Orders');
      phone.screen.tapWithSecondFinger(/^筛选/);
      await phone.waitForText('开始日期');
    },
  },
};

import type { Checks } from './check';

export const touches: Checks = {
  'a button answers while a thumb rests beside it': {
    on: 'ios',
    async run({ phone, open }) {
      await open('Orders');
      phone.screen.tapBesideThumb(/^筛选/);
      await phone.read('开始日期');
    },
  },
};

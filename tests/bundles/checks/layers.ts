import type { Checks } from './check';

export const layers: Checks = {
  'a day is chosen in a sheet that lies over another': {
    on: 'ios',
    async run({ phone, open }) {
      await open('Orders');
      await phone.press(/^筛选/);
      await phone.press(/^开始日期/);
      await phone.press(/月1日$/);
      await phone.read('结束日期');
    },
  },
};

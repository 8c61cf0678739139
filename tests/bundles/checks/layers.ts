import assert from 'node:assert/strict';

import type { Phone } from '../Phone';
import type { Checks } from './check';

const PHOTO = {
  canceled: false,
  assets: [{ uri: 'file:///cache/photo.jpg', type: 'image', width: 900, height: 1200 }],
};

/** People do something with what the phone itself has opened over the app. */
async function answer(phone: Phone, name: string, with_: unknown, fetchingMs?: number): Promise<void> {
  assert(await phone.until(({ uikit }) => uikit!.answer(name, with_, fetchingMs)), `${name} never comes`);
}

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
  'a photo is cropped, also while the album or the camera still goes': {
    on: 'ios',
    async run({ phone, open }) {
      await open('EditProfile');
      for (const [way, name] of [['从相册选择', 'the album'] as const, ['拍照', 'the camera'] as const]) {
        await phone.press('更换头像');
        await phone.press(way);
        await answer(phone, name, PHOTO);
        await phone.press('放大');
        await phone.press('取消');
      }
    },
  },
  'a layer that the phone has refused comes all the same': {
    on: 'ios',
    async run({ phone, open }) {
      await open('EditProfile');
      await phone.press('更换头像');
      await phone.press('拍照');
      phone.uikit!.closingMs = 1500;
      await answer(phone, 'the camera', PHOTO);
      await phone.press('放大');
      assert.match(phone.faults.shift()!, /Attempt to present/);
    },
  },
  'sheets come and go while a photo is still fetched from iCloud': {
    on: 'ios',
    async run({ phone, open }) {
      await open('EditProfile');
      await phone.press('更换头像');
      await phone.press('从相册选择');
      await answer(phone, 'the album', PHOTO, 60_000);
      for (const press of [/^生日/, '关闭', /^生日/]) await phone.press(press);
      await phone.read('一');
    },
  },
  'people see that a film is still coming, and choose one at a time': {
    on: 'ios',
    async run({ phone, open }) {
      await open('SingleChat');
      const choose = async () => {
        await phone.press('更多');
        await phone.press('相册');
      };
      await choose();
      await answer(phone, 'the album', { canceled: true, assets: null }, 60_000);
      const isSaid = () => phone.screen.wordsBehind().includes('正在读取…');
      assert(await phone.until(isSaid));
      await choose();
      assert(await phone.until(({ alerts }) => alerts.press('继续等待')));
      await phone.pass(60_000);
      assert(!isSaid());
    },
  },
  'the app goes on after the share sheet': {
    on: 'ios',
    async run({ phone, open }) {
      await open('VideoDetail');
      await phone.press(/^分享/);
      await phone.press('更多分享…');
      await answer(phone, 'the share sheet', true);
      await phone.press(/^分享/);
      await phone.read('更多分享…');
    },
  },
  'people sign in again when their session has ended under two layers': {
    on: 'ios',
    async run({ phone, sandbox, open }) {
      await open('Buz/BuzSettlementAccount');
      await phone.press('变更结算银行卡');
      await phone.read('结算户名');
      const { people } = sandbox.platform;
      people.endSessions(people.withPhone('13800000002')!);
      await phone.press('搜索');
      await phone.read('登录后享受更多服务');
    },
  },
  'people sign in again when their session has ended under the album': {
    on: 'ios',
    async run({ phone, sandbox, open }) {
      await open('ChatSettings');
      await phone.press('投诉');
      await phone.press('添加');
      await phone.pass(1000);
      sandbox.platform.happen('林晓雨在别的手机上登录');
      await phone.pass(1000);
      await answer(phone, 'the album', { canceled: true, assets: null });
      await phone.press('去登录');
      await phone.read('登录后享受更多服务');
    },
  },
  'the app goes on when the session has ended under a film in full screen': {
    on: 'ios',
    async run({ phone, sandbox, open }) {
      const tutorial = { id: 1, title: '好友扫码付款，佣金怎么算', video_url: 'http://platform.test/film.mp4' };
      const body = { success: true, data: [tutorial] };
      sandbox.platform.faked.add({ path: '/api/public/talent-tutorial-videos', body });
      await open('MainTabs/Talent');
      await phone.press(tutorial.title);
      assert(await phone.until(({ screen }) => screen.call('onFullscreenEnter')));
      void phone.uikit!.open('the film').then(() => phone.screen.call('onFullscreenExit'));
      await phone.pass(1000);
      sandbox.platform.happen('林晓雨在别的手机上登录');
      await phone.pass(1000);
      await answer(phone, 'the film', undefined);
      await phone.press('查看完整达人规则');
      await phone.read('达人拼团规则（用户版）');
    },
  },
};

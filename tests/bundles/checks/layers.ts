import assert from 'node:assert/strict';

import type { Phone } from '../Phone';
import type { Checks } from './check';

const CHOSEN_PHOTO = {
  canceled: false,
  assets: [{ uri: 'file:///cache/photo.jpg', type: 'image', width: 900, height: 1200 }],
};

/** Makes the user's choice on a screen of the phone itself, such as the photo album, as soon as it is open. */
async function finishSystemScreen(phone: Phone, name: string, result: unknown, fetchingMs?: number): Promise<void> {
  assert(
    await phone.waitUntil(({ uikit }) => uikit!.finishSystemScreen(name, result, fetchingMs)),
    `${name} never opened`,
  );
}

export const layers: Checks = {
  'opens the date picker over the filter sheet': {
    kind: 'ios',
    async run({ phone, openPage }) {
      await openPage('Orders');
      await phone.press(/^筛选/);
      await phone.press(/^开始日期/);
      await phone.press(/月1日$/);
      await phone.waitForText('结束日期');
    },
  },
  'opens the photo cropper while the album is still closing': {
    kind: 'ios',
    async run({ phone, openPage }) {
      await openPage('EditProfile');
      for (const [way, name] of [['从相册选择', 'the album'] as const, ['拍照', 'the camera'] as const]) {
        await phone.press('更换头像');
        await phone.press(way);
        await finishSystemScreen(phone, name, CHOSEN_PHOTO);
        await phone.press('放大');
        await phone.press('取消');
      }
    },
  },
  'opens the photo cropper even if the phone refuses to open it at first': {
    kind: 'ios',
    async run({ phone, openPage }) {
      await openPage('EditProfile');
      await phone.press('更换头像');
      await phone.press('拍照');
      phone.uikit!.closingMs = 1500;
      await finishSystemScreen(phone, 'the camera', CHOSEN_PHOTO);
      await phone.press('放大');
      assert.match(phone.errors.shift()!, /Attempt to present/);
    },
  },
  'opens and closes sheets while a photo is loading from iCloud': {
    kind: 'ios',
    async run({ phone, openPage }) {
      await openPage('EditProfile');
      await phone.press('更换头像');
      await phone.press('从相册选择');
      await finishSystemScreen(phone, 'the album', CHOSEN_PHOTO, 60_000);
      for (const press of [/^生日/, '关闭', /^生日/]) await phone.press(press);
      await phone.waitForText('一');
    },
  },
  'shows 正在读取… while a chosen video is loading': {
    kind: 'ios',
    async run({ phone, openPage }) {
      await openPage('SingleChat');
      const choose = async () => {
        await phone.press('更多');
        await phone.press('相册');
      };
      await choose();
      await finishSystemScreen(phone, 'the album', { canceled: true, assets: null }, 60_000);
      const isShown = () => phone.screen.getTextsBehind().includes('正在读取…');
      assert(await phone.waitUntil(isShown));
      await choose();
      assert(await phone.waitUntil(({ alerts }) => alerts.press('继续等待')));
      await phone.passTime(60_000);
      assert(!isShown());
    },
  },
  'still responds after the share sheet was closed': {
    kind: 'ios',
    async run({ phone, openPage }) {
      await openPage('VideoDetail');
      await phone.press(/^分享/);
      await phone.press('更多分享…');
      await finishSystemScreen(phone, 'the share sheet', true);
      await phone.press(/^分享/);
      await phone.waitForText('更多分享…');
    },
  },
  'opens the sign-in page when the session ends while two modals are open': {
    kind: 'ios',
    async run({ phone, sandbox, openPage }) {
      await openPage('Buz/BuzSettlementAccount');
      await phone.press('变更结算银行卡');
      await phone.waitForText('结算户名');
      const { users } = sandbox.server;
      users.revokeAllTokens(users.findByPhone('13800000002')!);
      await phone.press('搜索');
      await phone.waitForText('登录后享受更多服务');
    },
  },
  'opens the sign-in page when the session ends while the album is open': {
    kind: 'ios',
    async run({ phone, sandbox, openPage }) {
      await openPage('ChatSettings');
      await phone.press('投诉');
      await phone.press('添加');
      await phone.passTime(1000);
      sandbox.server.triggerEvent('林晓雨在别的手机上登录');
      await phone.passTime(1000);
      await finishSystemScreen(phone, 'the album', { canceled: true, assets: null });
      await phone.press('去登录');
      await phone.waitForText('登录后享受更多服务');
    },
  },
  'still responds after the session has ended during a full-screen video': {
    kind: 'ios',
    async run({ phone, sandbox, openPage }) {
      const tutorial = { id: 1, title: '好友扫码付款，佣金怎么算', video_url: 'http://platform.test/film.mp4' };
      const body = { success: true, data: [tutorial] };
      sandbox.server.fakeReplies.add({ path: '/api/public/talent-tutorial-videos', body });
      await openPage('MainTabs/Talent');
      await phone.press(tutorial.title);
      assert(await phone.waitUntil(({ screen }) => screen.callHandler('onFullscreenEnter')));
      void phone.uikit!.openSystemScreen('the film').then(() => phone.screen.callHandler('onFullscreenExit'));
      await phone.passTime(1000);
      sandbox.server.triggerEvent('林晓雨在别的手机上登录');
      await phone.passTime(1000);
      await finishSystemScreen(phone, 'the film', undefined);
      await phone.press('查看完整达人规则');
      await phone.waitForText('达人拼团规则（用户版）');
    },
  },
};

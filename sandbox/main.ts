/*
 * Starts the sandbox on the given port, then publishes a newer app release and prints what a
 * tester needs: demo accounts, hints, a payment password, a payment link and the control page.
 * Everything after the start depends on the `origin` and `server` it returns, because the printed
 * links and the APK URL must be absolute.
 */
import { CONTROL_PAGE_PATH } from './core/controlPage';
import { startDevelopmentServer } from './core/developmentServer';
import { getWebBuild } from './core/webBuild';
import { NEW_USER_HINTS } from './demoUsers';
import { createPayLink } from './payment/payLinks';
import { findShopByOwner } from './shops/shopList';
import { startSandbox } from './startSandbox';
import { Releases } from './website/Releases';

/** Port and source of the app: the folder of a build, or "--dev" for the current code. */
const [port = '8090', appSource = 'dist'] = process.argv.slice(2);

const { origin, server } = await startSandbox({
  host: process.env.LISTEN,
  port: Number(port),
  files: appSource === '--dev' ? await startDevelopmentServer() : getWebBuild(appSource),
  print: (line) => console.log(`  ${line}`),
});

server.getState(Releases).newest = {
  versionCode: 2,
  apkUrl: `${origin}/lumora.apk`,
  description: '新版本更快、更省电。',
  releaseNotes: ['附近的店铺打开更快', '修复了一些小问题'],
};

console.log(`\nLumora 已启动：${origin}\n\n演示账号：`);
// Accounts without a `demoPurpose` are left out of the list. An account without a password is
// still printed, marked 未设置.
for (const { profile, password, demoPurpose } of server.users.all()) {
  if (demoPurpose) console.log(`  ${profile.phone}  密码 ${password ?? '（未设置）'}  ${demoPurpose}`);
}
for (const hint of NEW_USER_HINTS) console.log(`  ${hint}`);
console.log(`\n付款时的支付密码：${server.users.findByUuid('person-lin')!.paymentPassword}`);
console.log(
  `\n陈建国店里的收款码，扫一扫付款，或保存图片后从相册选取：${createPayLink(origin, findShopByOwner('person-chen')!.id)}`,
);
console.log(
  `\n短信验证码会显示在这里，也在 ${origin}${CONTROL_PAGE_PATH}（可让服务器变慢、出错或断线）。按 Ctrl+C 停止。\n`,
);

import { startDevelopmentServer } from './core/developmentServer';
import { STEERING_PATH } from './core/steering';
import { webFilesIn } from './core/webFiles';
import { NEWCOMERS } from './demonstration';
import { payLinkOf } from './payment/payLinks';
import { shopOwnedBy } from './shops/shopList';
import { startSandbox } from './startSandbox';
import { Releases } from './website/Releases';

/** The app comes from a folder, or by "--dev" from the code as it stands. */
const [port = '8090', from = 'dist'] = process.argv.slice(2);

const { origin, platform } = await startSandbox({
  host: process.env.LISTEN,
  port: Number(port),
  files: from === '--dev' ? await startDevelopmentServer() : webFilesIn(from),
  tell: (line) => console.log(`  ${line}`),
});

platform.of(Releases).newest = {
  versionCode: 2,
  apkUrl: `${origin}/lumora.apk`,
  description: '新版本更快、更省电。',
  releaseNotes: ['附近的店铺打开更快', '修复了一些小问题'],
};

console.log(`\nLumora 已启动：${origin}\n\n演示账号：`);
for (const { profile, password, demonstrates } of platform.people.all()) {
  if (demonstrates) console.log(`  ${profile.phone}  密码 ${password ?? '（未设置）'}  ${demonstrates}`);
}
for (const way of NEWCOMERS) console.log(`  ${way}`);
console.log(`\n付款时的支付密码：${platform.people.withUuid('person-lin')!.paymentPassword}`);
console.log(
  `\n陈建国店里的收款码，扫一扫付款，或保存图片后从相册选取：${payLinkOf(origin, shopOwnedBy('person-chen')!.id)}`,
);
console.log(
  `\n短信验证码会显示在这里，也在 ${origin}${STEERING_PATH}（可让服务器变慢、出错或断线）。按 Ctrl+C 停止。\n`,
);

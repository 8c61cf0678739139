/*
 * Turns one campaign's options into everything the share sheet displays. The invite code and the
 * WeChat check come first; the code then goes into the query string from which the mini-program
 * links are loaded. Those links shape the copied text, the WeChat card and the address to copy,
 * and they decide which targets appear. An empty link is a normal case here, with the site address
 * as the last resort. A failure to load the code or the links rejects the whole promise, so
 * callers must catch it.
 */
import type { ShareTarget } from '../../../components/layers/ShareSheet';
import { SITE_URL } from '../../../config/settings';
import { createDialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert } from '../../../platform/alerts/dialogs';
import { mightHaveAlipay } from '../../../platform/otherApps/alipay';
import { openLink } from '../../../platform/otherApps/links';
import { buildReferralShareCopyText, buildReferralShareQueryString } from '../../../services/campaigns/referralShare';
import { loadInviteCode, loadMiniProgramLinks } from '../../../services/campaigns/shareLinks';
import { copyText } from '../../../services/copyText';
import { shareText } from '../../../services/sharing/shareText';
import { shareToWechat } from '../../../services/sharing/shareToWechat';
import { ensureWechatReady } from '../../../services/wechat/WeChatSdk';
import { SHARE_HINTS } from './shareHints';

export interface DrTalentShareOptions {
  /** Page of the mini-program that friends open. `queryParams` are its parameters. */
  miniPagePath: string;
  queryParams: Record<string, string>;
  headline: string;
  detailLines: string[];
  wechatCardTitle: string;
  wechatCardDesc: string;
  /** Title of the phone's share sheet. */
  actionTitle: string;
}

export interface ShareSheetContent {
  title: string;
  hint?: string;
  targets: ShareTarget[];
}

/** Creates the links of a campaign, and returns the ways to share it that work on this phone right now. */
export async function prepareShareSheet(options: DrTalentShareOptions): Promise<ShareSheetContent> {
  const { miniPagePath, queryParams, headline, detailLines, wechatCardTitle, wechatCardDesc, actionTitle } = options;
  // Both run at once as neither needs the other. A failed WeChat check just counts as "not
  // available", while a failed invite code stops the preparation.
  const [code, hasWechat] = await Promise.all([loadInviteCode(), ensureWechatReady().catch(() => false)]);
  const links = await loadMiniProgramLinks(miniPagePath, buildReferralShareQueryString(queryParams, code));
  const { wechatUrlLink: wechatUrl, alipayScheme } = links;
  const text = buildReferralShareCopyText({ headline, detailLines, inviteCode: code, wechatUrl, alipayScheme });
  // With at least one link the text stands as built; with neither, the site address is appended so
  // that friends still get something to open.
  const message = wechatUrl || alipayScheme ? text : `${text}\n\n打开官网：${SITE_URL}`;
  const card = { link: wechatUrl || SITE_URL, title: wechatCardTitle, text: wechatCardDesc };
  // Without a WeChat link, a phone with WeChat copies the site address, since `card.link` has
  // already fallen back to it. A phone without WeChat copies the Alipay scheme, or the site
  // address if that is empty too.
  const linkToCopy = wechatUrl || (hasWechat ? card.link : alipayScheme) || SITE_URL;

  const openAlipayMini = async () => {
    // Created before the first `await`, so both alerts carry the origin of the press itself.
    const origin = { ...createDialogOrigin(), actionName: '打开支付宝小程序' };
    if (!(await mightHaveAlipay(alipayScheme))) showAlert(origin, '提示', '无法唤起支付宝，请确认已安装支付宝客户端');
    else if (!(await openLink(alipayScheme))) showAlert(origin, '提示', '无法打开支付宝，请确认已安装支付宝');
  };
  const toWechat: ShareTarget[] = [
    { label: '微信好友', icon: 'xweixin', onPress: () => void shareToWechat(card, 'session') },
    { label: '微信朋友圈', icon: 'aperture', onPress: () => void shareToWechat(card, 'timeline') },
  ];
  const toAlipay: ShareTarget = { label: '打开支付宝小程序', icon: 'alipay', onPress: () => void openAlipayMini() };
  return {
    ...getSheetTexts(hasWechat, alipayScheme !== ''),
    targets: [
      ...(hasWechat ? toWechat : []),
      ...(alipayScheme ? [toAlipay] : []),
      { label: '复制链接', icon: 'link', onPress: () => void copy(linkToCopy, '链接已复制到剪贴板') },
      { label: '复制全文', icon: 'copy', onPress: () => void copy(message, '分享文案已复制到剪贴板') },
      { label: '更多分享…', icon: 'xgengduo', onPress: () => void shareText(message, actionTitle).catch(() => {}) },
    ],
  };
}

const copy = (text: string, done: string) => copyText(text, done, { title: '已复制' });

/**
 * WeChat takes precedence in the title; Alipay then changes just the hint. With WeChat but no
 * Alipay scheme, the title names WeChat and the hint is `SHARE_HINTS.wechat`.
 */
function getSheetTexts(hasWechat: boolean, hasAlipay: boolean): Pick<ShareSheetContent, 'title' | 'hint'> {
  if (hasWechat) return { title: '分享到微信（小程序）', hint: hasAlipay ? SHARE_HINTS.both : SHARE_HINTS.wechat };
  return hasAlipay
    ? { title: '分享到支付宝小程序', hint: SHARE_HINTS.alipay }
    : { title: '分享', hint: SHARE_HINTS.neither };
}

/** What a notice is about, as far as its words tell. */

const ABOUT_ENTRY = ['申请', '审核', '通过', '拒绝', '入驻'];

export const hasAny = (text: string, words: readonly string[]): boolean => words.some((word) => text.includes(word));

/** Which side of the business somebody has applied to. */
export function applicationKindIn(title: string, content: string): 'agent' | 'merchant' | undefined {
  const text = `${title}\n${content}`;
  if (text.includes('代理商入驻')) return 'agent';
  const isMerchant = text.includes('商家入驻') || (text.includes('Lumora商家') && hasAny(text, ABOUT_ENTRY));
  return isMerchant ? 'merchant' : undefined;
}

/** Such a notice is never a friend request, whatever else its words sound like. */
export const isBuzEntryApplicationNotice = (title: string, content: string): boolean =>
  applicationKindIn(title, content) !== undefined;

export function looksLikeFriendRequestNotice(title: string, content: string): boolean {
  if (hasAny(`${title}\n${content}`, ['好友申请', '添加好友', '添加你为好友', '添加您为好友'])) return true;
  return title.includes('好友') && (hasAny(title, ['请求', '验证']) || content.includes('加你为好友'));
}

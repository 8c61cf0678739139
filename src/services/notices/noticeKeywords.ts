/** Words that occur in notices about an application to become a merchant. */
const APPLICATION_WORDS = ['申请', '审核', '通过', '拒绝', '入驻'];

export const includesAny = (text: string, words: readonly string[]): boolean =>
  words.some((word) => text.includes(word));

/** Returns which application a notice is about: to become an agent or a merchant. Undefined for other notices. */
export function findApplicationKind(title: string, content: string): 'agent' | 'merchant' | undefined {
  const text = `${title}\n${content}`;
  if (text.includes('代理商入驻')) return 'agent';
  const isMerchant = text.includes('商家入驻') || (text.includes('Lumora商家') && includesAny(text, APPLICATION_WORDS));
  return isMerchant ? 'merchant' : undefined;
}

/**
 * Whether the notice is about an application to become a merchant or agent. Such a notice never counts as a friend
 * request, even if its text sounds like one.
 */
export const isBuzEntryApplicationNotice = (title: string, content: string): boolean =>
  findApplicationKind(title, content) !== undefined;

export function looksLikeFriendRequestNotice(title: string, content: string): boolean {
  if (includesAny(`${title}\n${content}`, ['好友申请', '添加好友', '添加你为好友', '添加您为好友'])) return true;
  return title.includes('好友') && (includesAny(title, ['请求', '验证']) || content.includes('加你为好友'));
}

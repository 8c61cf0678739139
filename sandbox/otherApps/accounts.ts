export type OtherApp = 'wechat' | 'apple';

interface OtherAccount {
  id: string;
  name: string;
  /** A hint for the developer who chooses an account, such as 还没有绑定手机号 (not linked to a phone number yet). */
  note: string;
}

/** The accounts to choose from on the imitated sign-in pages of WeChat and Apple. */
export const otherAppAccounts: Record<OtherApp, OtherAccount[]> = {
  wechat: [
    { id: 'wx-lin', name: '晓雨', note: '已绑定 138****0001' },
    { id: 'wx-new', name: '新朋友', note: '还没有绑定手机号' },
  ],
  apple: [
    { id: 'apple-lin', name: '林晓雨', note: '已绑定 138****0001' },
    { id: 'apple-new', name: '新朋友', note: '还没有绑定手机号' },
  ],
};

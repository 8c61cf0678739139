export type OtherApp = 'wechat' | 'apple';

interface OtherAccount {
  id: string;
  name: string;
  /** Tells the developer what signing in with this account leads to. */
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

export type OtherApp = 'wechat' | 'apple';

interface OtherAccount {
  id: string;
  name: string;
  /** What signing in with it leads to. */
  note: string;
}

/** Who may be signed in to the other apps on the phone. */
export const otherAccounts: Record<OtherApp, OtherAccount[]> = {
  wechat: [
    { id: 'wx-lin', name: '晓雨', note: '已绑定 138****0001' },
    { id: 'wx-new', name: '新朋友', note: '还没有绑定手机号' },
  ],
  apple: [
    { id: 'apple-lin', name: '林晓雨', note: '已绑定 138****0001' },
    { id: 'apple-new', name: '新朋友', note: '还没有绑定手机号' },
  ],
};

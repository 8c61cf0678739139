/*
 * Shows the factory's profile by giving the shared role profile screen an icon, a name, an account
 * text, a footer and a menu; it keeps no state.
 */
import { RoleIconAndName, RoleProfileScreen, type RoleMenu } from '../common/RoleProfileScreen';

/**
 * Each inner array is one group of entries. `opens` is a route name, so renaming a route means
 * changing it here too.
 */
const MENU: RoleMenu = [
  [
    { label: '钱包', icon: 'xqianbao', opens: 'FactoryWallet' },
    { label: '提现账户', icon: 'bank', opens: 'BuzWithdrawAccount' },
    { label: '我的合同', icon: 'rules', opens: 'MyContract' },
    { label: '申请记录资料', icon: 'xbijijilu', opens: 'ApplicationRecord' },
  ],
  [
    { label: '设置', icon: 'xshezhi', opens: 'Settings' },
    { label: '帮助中心', icon: 'xbangzhuzhongxin', opens: 'HelpCenter' },
    { label: '联系客服', icon: 'xkefu', opens: 'CustomerService' },
    { label: '关于商家Brennix', icon: 'xguanyu', opens: 'BuzAbout' },
  ],
  [
    { label: '登录', icon: 'xzhanghao', opens: 'BuzLogin' },
    { label: '厂家申请', icon: 'xgongchang', opens: 'FactoryApply' },
  ],
];

export const FactoryProfile = () => (
  <RoleProfileScreen
    avatarAndName={<RoleIconAndName icon="xgongchang" name="商家Brennix用户" />}
    accountText="厂家账号"
    menu={MENU}
    footer="商家Brennix v1.0.0"
  />
);

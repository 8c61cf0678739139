import type { GlyphName } from '../../components/icons/glyphs';
import type { RootStackParamList } from '../../services/navigation/routes';

export interface ProfileEntry {
  label: string;
  icon: GlyphName;
  opens: keyof RootStackParamList;
  params?: object;
  /** Signed-out users may go there, too. */
  open?: boolean;
}

export const SHORTCUTS: ProfileEntry[] = [
  { label: '消费券', icon: 'xxiaofeiquan', opens: 'Coupon' },
  { label: '钱包', icon: 'xqianbao', opens: 'Wallet' },
  { label: '收藏', icon: 'xshoucang', opens: 'Favorite' },
  { label: '历史记录', icon: 'xliulanjilu', opens: 'History' },
];

export const ORDERS: ProfileEntry[] = [
  { label: '待支付', icon: 'xdaizhifu', opens: 'Orders', params: { status: 'pending' } },
  { label: '待发货', icon: 'x31daifahuo', opens: 'Orders', params: { status: 'toShip' } },
  { label: '待收货', icon: 'xdaishouhuo', opens: 'Orders', params: { status: 'toReceive' } },
  { label: '待评价', icon: 'xdaipingjia', opens: 'Orders', params: { status: 'toRate' } },
  { label: '售后', icon: 'xtuikuanshouhou', opens: 'Orders', params: { status: 'afterSale' } },
];

export const SERVICES: ProfileEntry[] = [
  { label: '收货地址', icon: 'xshouhuodizhi', opens: 'Address' },
  { label: '帮助中心', icon: 'xbangzhuzhongxin', opens: 'Help', open: true },
  { label: '联系客服', icon: 'xkefu', opens: 'Service' },
  { label: '达人规则', icon: 'xtuiguangzhuanqian', opens: 'TalentRules', open: true },
];

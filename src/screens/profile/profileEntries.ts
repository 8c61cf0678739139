/*
 * Plain data for three groups of entries: each object names its text, its icon and where it leads.
 */
import type { IconName } from '../../components/icons/iconShapes';
import type { RouteTarget } from '../../services/navigation/routes';

/**
 * The route target is part of the entry itself, so `route` and `params` stand beside the label
 * rather than in a nested object.
 */
export type ProfileEntry = RouteTarget & {
  label: string;
  icon: IconName;
  /** Whether signed-out users can open the entry, too. */
  isPublic?: boolean;
};

export const SHORTCUT_ENTRIES: ProfileEntry[] = [
  { label: '消费券', icon: 'xxiaofeiquan', route: 'Coupon' },
  { label: '钱包', icon: 'xqianbao', route: 'Wallet' },
  { label: '收藏', icon: 'xshoucang', route: 'Favorite' },
  { label: '历史记录', icon: 'xliulanjilu', route: 'History' },
];

export const ORDER_ENTRIES: ProfileEntry[] = [
  { label: '待支付', icon: 'xdaizhifu', route: 'Orders', params: { status: 'pending' } },
  { label: '待发货', icon: 'x31daifahuo', route: 'Orders', params: { status: 'toShip' } },
  { label: '待收货', icon: 'xdaishouhuo', route: 'Orders', params: { status: 'toReceive' } },
  { label: '待评价', icon: 'xdaipingjia', route: 'Orders', params: { status: 'toRate' } },
  { label: '售后', icon: 'xtuikuanshouhou', route: 'Orders', params: { status: 'afterSale' } },
];

/**
 * An entry without `isPublic` has undefined there, which reads as false: address and customer
 * service therefore count as needing a session, help and talent rules don't.
 */
export const SERVICE_ENTRIES: ProfileEntry[] = [
  { label: '收货地址', icon: 'xshouhuodizhi', route: 'Address' },
  { label: '帮助中心', icon: 'xbangzhuzhongxin', route: 'Help', isPublic: true },
  { label: '联系客服', icon: 'xkefu', route: 'Service' },
  { label: '达人规则', icon: 'xtuiguangzhuanqian', route: 'TalentRules', isPublic: true },
];

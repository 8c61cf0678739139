/*
 * Lists the profile entries in three groups, each entry with its label, its icon and the route it
 * leads to.
 */
import type { IconName } from '../../components/icons/iconShapes';
import type { RouteTarget } from '../../services/navigation/routes';

/**
 * Joining `RouteTarget` keeps route and parameters beside the label in one object.
 */
export type ProfileEntry = RouteTarget & {
  label: string;
  icon: IconName;
  /** Signed-out users may go there, too. */
  open?: boolean;
};

export const SHORTCUTS: ProfileEntry[] = [
  { label: '消费券', icon: 'xxiaofeiquan', route: 'Coupon' },
  { label: '钱包', icon: 'xqianbao', route: 'Wallet' },
  { label: '收藏', icon: 'xshoucang', route: 'Favorite' },
  { label: '历史记录', icon: 'xliulanjilu', route: 'History' },
];

/**
 * Five ways into the same route: only `status` tells them apart, so it has to be a value that the
 * route accepts.
 */
export const ORDERS: ProfileEntry[] = [
  { label: '待支付', icon: 'xdaizhifu', route: 'Orders', params: { status: 'pending' } },
  { label: '待发货', icon: 'x31daifahuo', route: 'Orders', params: { status: 'toShip' } },
  { label: '待收货', icon: 'xdaishouhuo', route: 'Orders', params: { status: 'toReceive' } },
  { label: '待评价', icon: 'xdaipingjia', route: 'Orders', params: { status: 'toRate' } },
  { label: '售后', icon: 'xtuikuanshouhou', route: 'Orders', params: { status: 'afterSale' } },
];

/**
 * Only the help centre and the talent rules are marked open; an entry without the mark is meant
 * for signed-in users.
 */
export const SERVICES: ProfileEntry[] = [
  { label: '收货地址', icon: 'xshouhuodizhi', route: 'Address' },
  { label: '帮助中心', icon: 'xbangzhuzhongxin', route: 'Help', open: true },
  { label: '联系客服', icon: 'xkefu', route: 'Service' },
  { label: '达人规则', icon: 'xtuiguangzhuanqian', route: 'TalentRules', open: true },
];

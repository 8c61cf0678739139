/*
 * Lists the product categories a user can choose from, where the id `all` stands for no
 * restriction in `filterSampleUnionProducts`.
 */
import type { IconName } from '../../../components/icons/iconShapes';

/**
 * The id is the key to compare by, since icons repeat: `food` and `clothing` share `xgouwu`.
 */
export const PRODUCT_CATEGORIES: { id: string; label: string; icon: IconName }[] = [
  { id: 'all', label: '全部', icon: 'xchushoujiahuoshangpin' },
  { id: 'food', label: '食品饮料', icon: 'xgouwu' },
  { id: 'daily', label: '日用百货', icon: 'xgouwuche' },
  { id: 'beauty', label: '美妆护肤', icon: 'xshangcheng' },
  { id: 'clothing', label: '服装鞋帽', icon: 'xgouwu' },
  { id: 'digital', label: '数码电器', icon: 'xshezhi' },
  { id: 'home', label: '家居用品', icon: 'xshouhuodizhi' },
  { id: 'baby', label: '母婴用品', icon: 'xqianbao' },
  { id: 'sports', label: '运动户外', icon: 'xchoujiang1' },
];

/*
 * Supplies a fixed two-level list: groups such as 美食餐饮, each with the entries that belong to it.
 * `createEntry` builds the entries while the module loads, so `CATEGORIES` is one array shared by
 * its importers, and a change made in place would be seen by all of them. Group ids and entry keys
 * are separate sets of names: `food`, `digital` and `home` occur in both.
 */
import type { IconName } from '../../components/icons/iconShapes';

export interface CategoryEntry {
  /**
   * Unique across all groups, not just within its own, so a key identifies an entry without the
   * group's id. Keep this true when you add one.
   */
  key: string;
  label: string;
  /**
   * The compiler checks this against the known icon names, so a misspelt icon fails the type
   * check.
   */
  icon: IconName;
  color: string;
}

export interface CategoryGroup {
  id: string;
  name: string;
  subCategories: CategoryEntry[];
}

/**
 * Takes its values by position. Key, label and colour are all strings, so two of them can be
 * swapped without a compile error.
 */
const createEntry = (key: string, label: string, icon: IconName, color: string): CategoryEntry => ({
  key,
  label,
  icon,
  color,
});

/**
 * A group with a single entry still has a list, so all groups can be rendered the same way. For
 * `baby`, `sports`, `books` and `car`, the entry repeats the group's id and name.
 */
export const CATEGORIES: CategoryGroup[] = [
  {
    id: 'special',
    name: '特色服务',
    subCategories: [
      createEntry('bulk', '批量采购', 'boxes', '#ff5000'),
      createEntry('group', '拼团', 'xtongxunlu', '#ff5000'),
      createEntry('brand', '品牌馆', 'xdianpu', '#3b82f6'),
      createEntry('coupon', '优惠券', 'xxiaofeiquan', '#22c55e'),
      createEntry('vip', '会员', 'xputonghuiyuan', '#f59e0b'),
      createEntry('points', '积分商城', 'xchoujiang1', '#8b5cf6'),
      createEntry('flash', '闪购', 'flash', '#8b5cf6'),
    ],
  },
  {
    id: 'food',
    name: '美食餐饮',
    subCategories: [
      createEntry('takeout', '外卖', 'xwaimai', '#3b82f6'),
      createEntry('food', '美食', 'xmeishi', '#06b6d4'),
      createEntry('fruit', '蔬菜水果', 'cherry', '#6366f1'),
      createEntry('kitchen', '厨房用品', 'cookingPot', '#06b6d4'),
    ],
  },
  {
    id: 'life',
    name: '生活服务',
    subCategories: [
      createEntry('hotel', '酒店民宿', 'xjiudian', '#f59e0b'),
      createEntry('play', '休闲玩乐', 'game', '#f97316'),
      createEntry('massage', '按摩足疗', 'feet', '#ec4899'),
      createEntry('movie', '电影演出', 'xyule', '#14b8a6'),
      createEntry('medicine', '看病买药', 'medicine', '#10b981'),
      createEntry('service', '客服', 'xkefu', '#fb7185'),
    ],
  },
  {
    id: 'fashion',
    name: '时尚美妆',
    subCategories: [
      createEntry('clothing', '服装鞋帽', 'clothes', '#ef4444'),
      createEntry('beauty', '美妆护肤', 'xdaren1', '#f97316'),
      createEntry('jewelry', '珠宝首饰', 'xzuanshi', '#f59e0b'),
    ],
  },
  {
    id: 'digital',
    name: '数码电器',
    subCategories: [
      createEntry('digital', '数码电器', 'xshebeizhuangtai', '#3b82f6'),
      createEntry('office', '办公用品', 'file', '#3b82f6'),
    ],
  },
  {
    id: 'home',
    name: '家居建材',
    subCategories: [
      createEntry('home', '家居日用', 'xa-3shouyeB', '#22c55e'),
      createEntry('furniture', '家具', 'sofa', '#f97316'),
      createEntry('lighting', '灯具照明', 'lamp', '#8b5cf6'),
      createEntry('decoration', '装饰摆件', 'picture', '#ec4899'),
      createEntry('bathroom', '卫浴用品', 'bath', '#14b8a6'),
      createEntry('tools', '工具五金', 'xshezhi', '#64748b'),
    ],
  },
  { id: 'baby', name: '母婴用品', subCategories: [createEntry('baby', '母婴用品', 'baby', '#fb7185')] },
  { id: 'sports', name: '运动户外', subCategories: [createEntry('sports', '运动户外', 'xyundong', '#f59e0b')] },
  { id: 'books', name: '图书文具', subCategories: [createEntry('books', '图书文具', 'xa-kaoshilianxi', '#8b5cf6')] },
  { id: 'car', name: '汽车用品', subCategories: [createEntry('car', '汽车用品', 'car', '#64748b')] },
  {
    id: 'pet',
    name: '宠物园艺',
    subCategories: [
      createEntry('pet', '宠物用品', 'pet', '#10b981'),
      createEntry('garden', '园艺绿植', 'xxianhua', '#22c55e'),
    ],
  },
];

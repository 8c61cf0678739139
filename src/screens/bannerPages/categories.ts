import type { IconName } from '../../components/icons/iconShapes';

export interface CategoryEntry {
  key: string;
  label: string;
  icon: IconName;
  color: string;
}

export interface CategoryGroup {
  id: string;
  name: string;
  subCategories: CategoryEntry[];
}

const entry = (key: string, label: string, icon: IconName, color: string): CategoryEntry => ({
  key,
  label,
  icon,
  color,
});

/** Everything that the platform has a place for. */
export const CATEGORIES: CategoryGroup[] = [
  {
    id: 'special',
    name: '特色服务',
    subCategories: [
      entry('bulk', '批量采购', 'boxes', '#ff5000'),
      entry('group', '拼团', 'xtongxunlu', '#ff5000'),
      entry('brand', '品牌馆', 'xdianpu', '#3b82f6'),
      entry('coupon', '优惠券', 'xxiaofeiquan', '#22c55e'),
      entry('vip', '会员', 'xputonghuiyuan', '#f59e0b'),
      entry('points', '积分商城', 'xchoujiang1', '#8b5cf6'),
      entry('flash', '闪购', 'flash', '#8b5cf6'),
    ],
  },
  {
    id: 'food',
    name: '美食餐饮',
    subCategories: [
      entry('takeout', '外卖', 'xwaimai', '#3b82f6'),
      entry('food', '美食', 'xmeishi', '#06b6d4'),
      entry('fruit', '蔬菜水果', 'cherry', '#6366f1'),
      entry('kitchen', '厨房用品', 'cookingPot', '#06b6d4'),
    ],
  },
  {
    id: 'life',
    name: '生活服务',
    subCategories: [
      entry('hotel', '酒店民宿', 'xjiudian', '#f59e0b'),
      entry('play', '休闲玩乐', 'game', '#f97316'),
      entry('massage', '按摩足疗', 'feet', '#ec4899'),
      entry('movie', '电影演出', 'xyule', '#14b8a6'),
      entry('medicine', '看病买药', 'medicine', '#10b981'),
      entry('service', '客服', 'xkefu', '#fb7185'),
    ],
  },
  {
    id: 'fashion',
    name: '时尚美妆',
    subCategories: [
      entry('clothing', '服装鞋帽', 'clothes', '#ef4444'),
      entry('beauty', '美妆护肤', 'xdaren1', '#f97316'),
      entry('jewelry', '珠宝首饰', 'xzuanshi', '#f59e0b'),
    ],
  },
  {
    id: 'digital',
    name: '数码电器',
    subCategories: [
      entry('digital', '数码电器', 'xshebeizhuangtai', '#3b82f6'),
      entry('office', '办公用品', 'file', '#3b82f6'),
    ],
  },
  {
    id: 'home',
    name: '家居建材',
    subCategories: [
      entry('home', '家居日用', 'xa-3shouyeB', '#22c55e'),
      entry('furniture', '家具', 'sofa', '#f97316'),
      entry('lighting', '灯具照明', 'lamp', '#8b5cf6'),
      entry('decoration', '装饰摆件', 'picture', '#ec4899'),
      entry('bathroom', '卫浴用品', 'bath', '#14b8a6'),
      entry('tools', '工具五金', 'xshezhi', '#64748b'),
    ],
  },
  { id: 'baby', name: '母婴用品', subCategories: [entry('baby', '母婴用品', 'baby', '#fb7185')] },
  { id: 'sports', name: '运动户外', subCategories: [entry('sports', '运动户外', 'xyundong', '#f59e0b')] },
  { id: 'books', name: '图书文具', subCategories: [entry('books', '图书文具', 'xa-kaoshilianxi', '#8b5cf6')] },
  { id: 'car', name: '汽车用品', subCategories: [entry('car', '汽车用品', 'car', '#64748b')] },
  {
    id: 'pet',
    name: '宠物园艺',
    subCategories: [entry('pet', '宠物用品', 'pet', '#10b981'), entry('garden', '园艺绿植', 'xxianhua', '#22c55e')],
  },
];

/** A category of shops. Its icon on the home page has the same id. */
export interface SandboxShopCategory {
  id: number;
  label: string;
  icon: string;
  color: string;
  subcategories: string[];
}

export const shopCategories: SandboxShopCategory[] = [
  {
    id: 1,
    label: '美食',
    icon: 'xmeishi',
    color: '#F2552C',
    subcategories: ['粉面小吃', '火锅', '烧烤', '酸汤鱼', '家常菜', '快餐'],
  },
  { id: 2, label: '咖啡甜点', icon: 'xkafei', color: '#A8693B', subcategories: ['咖啡', '奶茶', '蛋糕面包'] },
  { id: 3, label: '超市生鲜', icon: 'xchaoshi', color: '#3E9A55', subcategories: ['便利店', '水果', '生鲜'] },
  { id: 4, label: '休闲娱乐', icon: 'xyule', color: '#7C5BD6', subcategories: ['KTV', '影院'] },
  { id: 5, label: '美发美容', icon: 'xliren', color: '#E0568A', subcategories: ['美发', '美容'] },
  { id: 6, label: '酒店民宿', icon: 'xjiudian', color: '#3F72D9', subcategories: ['酒店', '民宿'] },
  { id: 7, label: '运动健身', icon: 'xyundong', color: '#22808C', subcategories: ['健身房', '瑜伽'] },
  { id: 8, label: '养生足道', icon: 'xyangsheng', color: '#5E8B3A', subcategories: ['足道', '推拿'] },
  { id: 9, label: '鲜花绿植', icon: 'xxianhua', color: '#D94F74', subcategories: ['鲜花', '绿植'] },
];

/** Returns the id of a subcategory, which is unique among all categories. */
export const getSubcategoryId = (category: number, label: string) =>
  category * 100 + (shopCategories.find(({ id }) => id === category)?.subcategories.indexOf(label) ?? 0) + 1;

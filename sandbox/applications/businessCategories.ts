import type { MccTree } from '../../src/api/base/cities';
import type { CategoryQualification, ShopCategory } from '../../src/api/mall/categories';
import { documentPhotoUrl } from '../pictures/urls';
import { getSubcategoryId, shopCategories } from '../shops/categories';

/** Shop categories for the application form. The app asks for a food licence if the name contains 餐饮 (catering). */
export const mallCategories: ShopCategory[] = shopCategories.map(({ id, label, subcategories }) => ({
  id,
  pid: 0,
  cate_name: label === '美食' ? '餐饮美食' : label,
  children: subcategories.map((name) => ({ id: getSubcategoryId(id, name), pid: id, cate_name: name })),
}));

const qualification = (id: number, license_name: string, more?: Partial<CategoryQualification>) => ({
  id,
  license_name,
  is_required: 1,
  license_type: 'image',
  ...more,
});

const QUALIFICATIONS: Record<number, CategoryQualification[]> = {
  1: [qualification(11, '从业人员健康证', { is_required: 0 })],
  4: [qualification(41, '消防安全检查合格证', { template: '须盖有消防部门公章' })],
  6: [
    qualification(61, '特种行业许可证', { template_image: documentPhotoUrl('permit') }),
    qualification(62, '消防安全检查合格证', { license_type: 'pdf', is_required: 0 }),
  ],
  8: [qualification(81, '公共场所卫生许可证', { template_image: documentPhotoUrl('permit') })],
};

export const getQualifications = (ids: string[]): CategoryQualification[] =>
  ids.flatMap((id) => QUALIFICATIONS[Number(id)] ?? []);

const mccCode = (id: number, mcc_code: string, level3: string, special_qualification = '') => ({
  id,
  mcc_code,
  level3,
  special_qualification,
});

/** Business categories (MCC) of the payment provider. Hotels and pharmacies need an extra licence. */
export const mccTree: MccTree = {
  餐饮: {
    饮品甜点: [mccCode(101, '5814', '咖啡厅'), mccCode(102, '5814', '奶茶店'), mccCode(103, '5462', '面包蛋糕店')],
    正餐: [mccCode(111, '5812', '中餐馆'), mccCode(112, '5812', '火锅店')],
  },
  生活服务: {
    住宿: [mccCode(201, '7011', '酒店宾馆', '特种行业许可证')],
    丽人: [mccCode(211, '7230', '美容美发')],
  },
  医药健康: { 药品: [mccCode(301, '5912', '药店', '药品经营许可证')] },
};

/** Returns the business category with this id and its parent levels, or null. */
export function findBusinessCategory(wanted: unknown) {
  for (const [level1, groups] of Object.entries(mccTree)) {
    for (const [level2, codes] of Object.entries(groups)) {
      const found = codes.find(({ id }) => id === wanted);
      if (found) return { ...found, level1, level2, special_qualification: found.special_qualification || null };
    }
  }
  return null;
}

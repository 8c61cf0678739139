/*
 * Draws the form step that asks for the shop's own details and photos. It keeps no state: inputs
 * read from `apply.form` and report back to `apply`, and the next render shows the result. The
 * category picker receives its tree through `LoadableContent`, and each tap there replaces the
 * whole `shopCategories` value, because the main category and the chosen ids have to agree.
 * `loaded.isCatering` decides whether the food licence is asked for as well.
 */
import { StyleSheet, View } from 'react-native';

import type { ShopCategory } from '../../../../api/mall/categories';
import { AppText } from '../../../../components/base/AppText';
import { Chip } from '../../../../components/controls/Chip';
import { FieldFrame } from '../../../../components/controls/FieldFrame';
import { FieldLabel } from '../../../../components/controls/FieldLabel';
import { TextField } from '../../../../components/controls/TextField';
import { TextLink } from '../../../../components/controls/TextLink';
import { LoadableContent } from '../../../../components/page/LoadableContent';
import { BlocksSkeleton } from '../../../../components/page/Skeleton';
import { space } from '../../../../components/tokens';
import { StepHeading } from '../../common/ApplicationFormScreen';
import { getCategoryById, selectTopCategory, toggleCategory } from '../categoryChoice';
import type { MerchantApplyFormData } from '../merchantForm';
import { MerchantDocumentField, ShopPhotosField } from '../photoFields';
import type { MerchantApply } from '../useMerchantApply';

/** Step 2: the shop's name, categories, address and photos. */
export function ShopStep({ apply }: { apply: MerchantApply }) {
  // The address box takes its value from `field('shopAddress')` but reports typing to
  // `shopLocation.changeAddress`. That prop must stay after the spread, because the later prop
  // wins: placed before it, a handler supplied by `field` would replace it and the location logic
  // would not hear of the edit.
  const { form, loaded, shopLocation } = apply;
  const { values, field } = form;
  const { categories } = loaded.queries;

  return (
    <>
      <StepHeading title="填写店铺信息" hint="提交您的店铺相关基础信息、经营范围、行业" />
      <TextField required label="店铺名称" placeholder="请输入店铺名称" {...field('shopName')} />
      <FieldFrame required label="店铺分类" note="最多5个，须指定主营" {...form.errorProps('shopCategories')}>
        <LoadableContent
          isPart
          screenData={categories}
          skeleton={<BlocksSkeleton label="加载分类中…" heights={[112]} />}
        >
          {(tree) => <CategoryPicker apply={apply} tree={tree} />}
        </LoadableContent>
      </FieldFrame>
      <View style={styles.field}>
        <FieldLabel
          required
          label="店铺地址"
          endContent={<TextLink icon="xshouhuodizhi" label="地图获取" onPress={shopLocation.openMapPicker} />}
        />
        <TextField
          multiline
          accessibilityLabel="店铺地址"
          placeholder="请输入详细店铺地址"
          {...field('shopAddress')}
          onChangeText={shopLocation.changeAddress}
        />
        <RegionAndCoordinates form={values} />
      </View>
      <ShopPhotosField required apply={apply} name="storefrontPhotos" label="上传门头照" note="至少1张" />
      <ShopPhotosField required apply={apply} name="cashierPhotos" label="上传收银台" note="至少1张" />
      <ShopPhotosField required apply={apply} name="interiorPhotos" label="上传店内照片" note="2-3张" />
      <MerchantDocumentField
        required
        apply={apply}
        name="legalRepresentativeStorePhoto"
        label="法人代表与门店合照"
        note="1张"
        hint="拍照时门头LOGO和法人脸必须清晰"
      />
      {loaded.isCatering && (
        <MerchantDocumentField required apply={apply} name="foodLicense" label="食品经营许可证" note="餐饮行业必填" />
      )}
    </>
  );
}

/** Shows the region and coordinates that determine the shop's place on the map. */
function RegionAndCoordinates({ form }: { form: MerchantApplyFormData }) {
  const { shopProvince, shopCity, shopDistrict, shopLatitude, shopLongitude } = form;
  // Empty parts are dropped before joining, so a province and a district without a city give "A /
  // B" and not "A /  / B".
  const names = [shopProvince, shopCity, shopDistrict].filter(Boolean).join(' / ');
  // Compares with null because 0 is a valid latitude or longitude and a truth test would lose it.
  // Both numbers are needed: one alone marks no place.
  const hasPoint = shopLatitude !== null && shopLongitude !== null;
  // Six decimals are always written, so 26.5 and 106.7 show as "26.500000, 106.700000".
  const point = hasPoint ? `${shopLatitude.toFixed(6)}, ${shopLongitude.toFixed(6)}` : '';
  // Renders nothing when neither part exists, so the surrounding view gets no empty line with a
  // gap above it.
  if (!names && !point) return null;
  return (
    <AppText kind="small" color="textSoft">
      {[names, point].filter(Boolean).join('  ·  ')}
    </AppText>
  );
}

/**
 * Offers up to three rows of chips: top categories, children of the chosen one, and the main
 * category among all chosen ones. A tap on a top category passes only its id on, so the earlier
 * choice is not carried over. A child is toggled through an updater function, which works on the
 * values current at that moment and not on those of this render.
 */
function CategoryPicker({ apply: { form }, tree }: { apply: MerchantApply; tree: ShopCategory[] }) {
  const { shopCategories } = form.values;
  const { primaryId, ids } = shopCategories;
  // Keeps the order and length of `ids`, with an empty entry for an id that the tree lacks. The
  // last row looks names up by position, so filtering here would put names on the wrong chips.
  const selectedCategories = ids.map((id) => getCategoryById(tree, id));
  // A `pid` of 0 marks a top category. Without one among the chosen ids the list is empty and the
  // second row stays hidden.
  const children = selectedCategories.find((category) => category?.pid === 0)?.children ?? [];
  return (
    <>
      <Hint text="一级分类（选一项）" />
      <View style={styles.chips}>
        {tree.map(({ id, cate_name }) => (
          <Chip
            key={id}
            label={cate_name}
            selected={ids.includes(id)}
            onPress={() => form.change({ shopCategories: selectTopCategory(id) })}
          />
        ))}
      </View>
      {children.length > 0 && (
        <>
          <Hint text="二级分类（可多选，与一级合计最多5个）" />
          <View style={styles.chips}>
            {children.map(({ id, cate_name }) => (
              <Chip
                key={id}
                label={cate_name}
                selected={ids.includes(id)}
                onPress={() =>
                  form.change((currentValues) => ({ shopCategories: toggleCategory(currentValues.shopCategories, id) }))
                }
              />
            ))}
          </View>
        </>
      )}
      {ids.length > 0 && (
        <>
          <Hint text="主营分类（从已选分类中选一项）" />
          <View style={styles.chips}>
            {ids.map((id, index) => {
              // Falls back to the id as text, so a chosen category that is gone from the tree can
              // still be seen and made the main one. With ids 3 and 31 and no entry for 31, the
              // second chip reads "31".
              const name = selectedCategories[index]?.cate_name ?? String(id);
              return (
                <Chip
                  key={id}
                  label={id === primaryId ? `${name}（主营）` : name}
                  selected={id === primaryId}
                  onPress={() => form.change({ shopCategories: { ...shopCategories, primaryId: id } })}
                />
              );
            })}
          </View>
        </>
      )}
    </>
  );
}

const Hint = ({ text }: { text: string }) => (
  <AppText kind="small" color="textSoft">
    {text}
  </AppText>
);

const styles = StyleSheet.create({
  field: { gap: space.s },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
});

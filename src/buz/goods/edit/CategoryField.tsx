/*
 * Provides the category input of the product form in one of three shapes: an error with a retry
 * button, a free text field, or a picker that opens a sheet. Which one appears depends on the
 * categories loaded for the shop's own category. The picker reports a name with an id, the text
 * field only a name. The sheet has two levels and returns a single option to the field.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { Id } from '../../../api/core/fields';
import { getGoodsCategoriesForShop, type GoodsCategory } from '../../../api/mall/categories';
import { AppText } from '../../../components/base/AppText';
import { Touchable } from '../../../components/base/Touchable';
import { FieldLabel } from '../../../components/controls/FieldLabel';
import { PickerField } from '../../../components/controls/PickerField';
import { TextField, type TextFieldProps } from '../../../components/controls/TextField';
import { TextLink } from '../../../components/controls/TextLink';
import { Sheet } from '../../../components/layers/Sheet';
import { ErrorCard } from '../../../components/page/PageState';
import { colors, space } from '../../../components/tokens';
import { useScreenData } from '../../../hooks/useScreenData';
import { flattenCategoryOptions, type CategoryOption } from './categoryOptions';
import { RefreshLink } from './RefreshLink';

/**
 * `form` is only passed to the text field, as the picker takes no keyboard input.
 */
interface Props extends Pick<TextFieldProps, 'form'> {
  shopCategory?: Id;
  name: string;
  /**
   * The id is given only for a category chosen from the sheet. Typed text comes without one, so
   * the parent mustn't keep the id of an earlier choice.
   */
  onChange: (name: string, id?: number) => void;
}

/**
 * Lets the merchant choose a product category. If the shop's own category offers none, the merchant types one instead.
 */
export function CategoryField({ shopCategory, name, onChange, form }: Props) {
  const [isOpen, setOpen] = useState(false);
  // `|| undefined` turns an empty or zero category into no key, so that nothing is requested for
  // it.
  const categories = useScreenData(shopCategory || undefined, getGoodsCategoriesForShop);
  const tree = categories.data ?? [];
  const refresh = <RefreshLink fieldLabel="商品分类" onPress={categories.reload} />;

  // The error replaces the field only if there is nothing to choose from. Categories that are
  // still there after a failed refresh stay usable.
  if (categories.failure && tree.length === 0) {
    return (
      <View style={styles.field}>
        <FieldLabel label="商品分类" />
        <ErrorCard message={categories.failure} onRetry={() => void categories.reload()} />
      </View>
    );
  }
  // Typing is offered only when it is certain that there are no options: either the loaded list is
  // empty or the shop has no category to load by. While the first request is running, neither is
  // true, and the picker below is shown instead.
  if ((categories.data || !shopCategory) && tree.length === 0) {
    return (
      <View style={styles.field}>
        <FieldLabel label="商品分类" endContent={refresh} />
        <TextField
          form={form}
          placeholder="请输入商品分类（未绑定可选分类时填写）"
          value={name}
          onChangeText={(text) => onChange(text)}
        />
      </View>
    );
  }
  // The picker also appears while the categories are loading. Pressing it does nothing then,
  // because an empty tree would open an empty sheet.
  return (
    <>
      <PickerField
        label="商品分类"
        value={name}
        placeholder="请选择商品分类"
        endContent={refresh}
        onPress={() => tree.length > 0 && setOpen(true)}
      />
      <CategorySheet
        visible={isOpen}
        tree={tree}
        onClose={() => setOpen(false)}
        onChoose={({ id, label }) => {
          setOpen(false);
          onChange(label, id);
        }}
      />
    </>
  );
}

interface SheetProps {
  visible: boolean;
  tree: GoodsCategory[];
  onClose: () => void;
  onChoose: (option: CategoryOption) => void;
}

/** Lets the merchant choose a category, or one of its subcategories. */
function CategorySheet({ visible, tree, onClose, onChoose }: SheetProps) {
  // The category whose subcategories are shown, or undefined on the top level.
  const [parent, setParent] = useState<GoodsCategory>();
  // Closing and choosing both go back to the top level. The sheet stays mounted while hidden, so
  // it would otherwise open again at the subcategories of the last visit.
  const close = () => {
    setParent(undefined);
    onClose();
  };
  const choose = (option: CategoryOption) => {
    setParent(undefined);
    onChoose(option);
  };
  // On the top level, the options have the same order and length as `tree`, so the rows can look
  // up their category with `tree[index]`. This doesn't hold for subcategories, which is why the
  // link to go deeper checks `parent` first. A category with children can also be chosen itself,
  // by pressing its name instead of the link.
  const options = parent ? flattenCategoryOptions(parent) : tree.map(({ id, category_name: label }) => ({ id, label }));
  return (
    <Sheet
      unpadded
      visible={visible}
      title={parent ? '选择商品子分类' : '选择商品分类'}
      footer={parent && <TextLink label="← 返回上级商品分类" onPress={() => setParent(undefined)} />}
      onClose={close}
    >
      {options.map((option, index) => (
        <View key={option.id} style={styles.row}>
          <Touchable
            accessibilityLabel={option.label}
            pressEffect="background"
            style={styles.option}
            onPress={() => choose(option)}
          >
            <AppText kind="lead">{option.label}</AppText>
          </Touchable>
          {!parent && Boolean(tree[index]?.children?.length) && (
            <TextLink
              hasArrow
              label="选子分类"
              accessibilityLabel={`${option.label}，选子分类`}
              style={styles.deeper}
              onPress={() => setParent(tree[index])}
            />
          )}
        </View>
      ))}
    </Sheet>
  );
}

/**
 * `option` takes the width that the link leaves free, so nearly the whole row can be pressed to
 * choose.
 */
const styles = StyleSheet.create({
  field: { gap: space.s },
  row: { flexDirection: 'row', alignItems: 'center', borderTopWidth: 1, borderTopColor: colors.line },
  option: { flex: 1, minHeight: 56, justifyContent: 'center', paddingHorizontal: space.xl, paddingVertical: space.s },
  deeper: { paddingRight: space.l },
});

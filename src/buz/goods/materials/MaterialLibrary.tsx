/*
 * Combines a tab switch, a search field and category chips above a grid of images, and keeps the
 * filter and the selection for both tabs. These travel down as one `grid` object, and taps come
 * back through `select`. If another page opened the screen to choose images, the confirm controls
 * hand the selected urls to `returnChoice`. A finished upload raises a counter that is passed to
 * the merchant's own images.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { readRows, readText } from '../../../api/core/fields';
import { getGoodsCategories } from '../../../api/mall/categories';
import { AppText } from '../../../components/base/AppText';
import { NumberText } from '../../../components/base/NumberText';
import { Button } from '../../../components/controls/Button';
import { Chip, ChipRow } from '../../../components/controls/Chip';
import { SearchField } from '../../../components/controls/SearchField';
import { SegmentedControl } from '../../../components/controls/SegmentedControl';
import { HeaderLink } from '../../../components/controls/TextLink';
import { LoadableContent } from '../../../components/page/LoadableContent';
import { EmptyState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { space } from '../../../components/tokens';
import { useReturnChoice } from '../../../hooks/useChooserScreen';
import { useScreenData } from '../../../hooks/useScreenData';
import { useParams } from '../../../services/navigation/useParams';
import { useMerchant } from '../../common/useMerchantAccount';
import { MATERIAL_GRID_SKELETON } from './MaterialGrid';
import { OWN_CATEGORIES, type OwnCategory } from './materialItem';
import { OwnMaterials } from './OwnMaterials';
import { PublicMaterials } from './PublicMaterials';
import { useMaterialUpload } from './useMaterialUpload';

/**
 * `as const` keeps the keys as literal types, so the `tab` state accepts only 'my' or 'public'.
 */
const TABS = [
  { key: 'my', label: '我的素材' },
  { key: 'public', label: '公共素材库' },
] as const;

const ALL_CATEGORIES = 'all';
/**
 * Used for the first render, for a change of tab and for clearing the filter, so all three lead to
 * the same state.
 */
const NO_FILTER = { searchText: '', category: ALL_CATEGORIES };

/**
 * The merchant's own images and the public ones. A form can open this page to let the user choose images, and gets
 * their urls.
 */
export function MaterialLibrary() {
  // The limit of 20 applies only if the opening page passes no `maxSelect`.
  const { maxSelect = 20 } = useParams('MaterialLibrary');
  const { isChooser, busy, returnChoice } = useReturnChoice('MaterialLibrary');
  // The tab with the merchant's own images waits for `account`. The public tab is rendered at
  // once, even if there is no `merchantId` yet.
  const { account, merchantId } = useMerchant();
  const [tab, setTab] = useState<(typeof TABS)[number]['key']>('my');
  const [filter, setFilter] = useState(NO_FILTER);
  // Kept here rather than in a tab, so the choice survives a change of tab or filter and can mix
  // images from both. The urls stay in the order in which they were tapped.
  const [selected, setSelected] = useState<string[]>([]);
  // A counter rather than a flag, so that every upload gives `OwnMaterials` a new value, even the
  // second in a row.
  const [uploadCount, setUploadCount] = useState(0);
  const { uploading, upload } = useMaterialUpload(merchantId, () => setUploadCount((count) => count + 1));
  // Only the public tab takes its chips from these categories. On the other tab, the first
  // argument is undefined rather than false.
  const categories = useScreenData(tab === 'public' || undefined, () => getGoodsCategories(), {
    loadWhenSignedOut: true,
  });

  // The ids of public categories become text because `filter.category` is a string and the chips
  // are compared with `===`. A numeric 31 would never match the selected '31'.
  const choices =
    tab === 'my'
      ? OWN_CATEGORIES
      : [
          { key: ALL_CATEGORIES, label: '全部' },
          ...readRows(categories.data).map(({ id, category_name: label }) => ({ key: readText(id), label })),
        ];
  // Adds or removes a url. The updater form works on the latest selection, so quick taps don't
  // overwrite each other.
  const select = (url: string) =>
    setSelected((urls) => {
      // Must come before the limit check: with 20 of 20 images selected, a tap on a selected one
      // still has to remove it.
      if (urls.includes(url)) return urls.filter((each) => each !== url);
      // At the limit, the same array is returned, so nothing changes. With `maxSelect` 2, tapping
      // c after a and b keeps [a, b]; tapping a then leaves [b], and c fits.
      return urls.length < maxSelect ? [...urls, url] : urls;
    });
  const confirm = () => void returnChoice(selected);
  // Controls both the link in the header and the footer, so an empty selection can't be confirmed
  // with either.
  const hasChosen = isChooser && selected.length > 0;
  // Shared by both tabs. Outside of choosing, `selected` is undefined rather than an empty array,
  // which tells the grid that nothing can be selected.
  const grid = {
    ...filter,
    selected: isChooser ? selected : undefined,
    onSelect: select,
    // Resets the category along with the text, since either of them can be the reason for an empty
    // grid.
    onClearFilter: () => setFilter(NO_FILTER),
  };

  // The page itself doesn't scroll, because the grid is a list with its own scrolling. The tab
  // with the merchant's own images shows a skeleton until the account is loaded, and then a hint
  // instead of the grid if there is no merchant id.
  return (
    <Screen
      scroll={false}
      header={
        <ScreenHeader
          title="素材库"
          right={
            hasChosen && (
              <HeaderLink
                accessibilityRole="button"
                label={`确定(${selected.length})`}
                disabled={busy}
                onPress={confirm}
              />
            )
          }
        />
      }
      footer={
        hasChosen && (
          <View style={styles.footer}>
            <AppText style={styles.fill}>
              {'已选择 '}
              <NumberText size="m">{selected.length}</NumberText>
              <NumberText size="xs">/{maxSelect}</NumberText>
              {' 张图片'}
            </AppText>
            <Button label="确定选择" busy={busy} style={styles.confirm} onPress={confirm} />
          </View>
        )
      }
    >
      <View style={styles.head}>
        <SegmentedControl
          options={TABS}
          selectedKey={tab}
          onSelect={(key) => {
            setTab(key);
            // The tabs have different category keys, so a public id such as '31' must not reach
            // `OwnMaterials`, where the cast to `OwnCategory` would hide the mistake. React
            // applies both updates in one render, so the new tab never sees the old filter.
            setFilter(NO_FILTER);
          }}
        />
        <View style={styles.row}>
          <SearchField
            background="card"
            placeholder="搜索素材标题、分类、标签..."
            value={filter.searchText}
            onChangeText={(searchText) => setFilter({ ...filter, searchText })}
          />
        </View>
        <View style={[styles.row, styles.chips]}>
          <View style={styles.fill}>
            <ChipRow>
              {choices.map(({ key, label }) => (
                <Chip
                  key={key}
                  label={label}
                  selected={key === filter.category}
                  onPress={() => setFilter({ ...filter, category: key })}
                />
              ))}
            </ChipRow>
          </View>
          {tab === 'my' && (
            <Button
              label="上传素材"
              kind="outline"
              size="medium"
              icon="upload"
              busy={uploading}
              disabled={!merchantId}
              style={styles.upload}
              onPress={() => void upload()}
            />
          )}
        </View>
      </View>
      <View style={styles.fill}>
        {tab === 'public' ? (
          <PublicMaterials merchantId={merchantId} {...grid} />
        ) : (
          <LoadableContent screenData={account} skeleton={<View style={styles.grid}>{MATERIAL_GRID_SKELETON}</View>}>
            {() =>
              merchantId ? (
                <OwnMaterials
                  uploadCount={uploadCount}
                  merchantId={merchantId}
                  {...grid}
                  category={filter.category as OwnCategory}
                />
              ) : (
                <EmptyState title="请先完成商家入驻" />
              )
            }
          </LoadableContent>
        )}
      </View>
    </Screen>
  );
}

const styles = StyleSheet.create({
  head: { gap: space.s, paddingTop: space.xs, paddingHorizontal: space.l, paddingBottom: space.m },
  row: { minHeight: 44, flexDirection: 'row', alignItems: 'center' },
  // The chips scroll beyond the edge of their row. The gap keeps them from going under the button next to the row.
  chips: { gap: space.l + space.s },
  fill: { flex: 1 },
  // The skeleton has the same padding as the list that replaces it.
  grid: { paddingTop: space.xs, paddingHorizontal: space.s },
  upload: { paddingHorizontal: space.l },
  footer: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  confirm: { paddingHorizontal: space.xl },
});

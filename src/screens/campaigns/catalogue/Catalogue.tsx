import { useState } from 'react';
import { ScrollView, StyleSheet, View, type ScrollViewProps } from 'react-native';

import type { TalentProduct } from '../../../api/base/talentCampaigns';
import { readRows } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { SearchField } from '../../../components/controls/SearchField';
import { Sheet } from '../../../components/layers/Sheet';
import { EmptyState, ErrorCard, ErrorState } from '../../../components/page/PageState';
import { PullToRefresh } from '../../../components/page/PullToRefresh';
import { colors, space } from '../../../components/tokens';
import { useDebouncedSearchText } from '../../../hooks/useDebouncedSearchText';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { useResultCountAnnouncement } from '../../../hooks/useResultCountAnnouncement';
import { useScreenData } from '../../../hooks/useScreenData';
import { specsOf, talentProductFromApi, type CampaignVariant } from '../../../services/campaigns/products';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { CAMPAIGNS } from '../campaigns';
import { DrTalentProductWaterfall } from './DrTalentProductWaterfall';
import { PaleProducts } from './PaleProducts';
import { SpecList } from './SpecList';
import { useActiveOrders } from './useActiveOrders';
import { useStartOrder } from './useStartOrder';

type PageProps = Pick<ScrollViewProps, 'onScroll'>;

export const DrGroupBuy = (props: PageProps) => <Catalogue variant="groupBuy" {...props} />;
export const DrCutOne = (props: PageProps) => <Catalogue variant="cutOne" {...props} />;

/** People are done typing when they pause so long. */
const SEARCH_DELAY_MS = 400;

/** What can be started of one kind of campaign, and how the user's own ones go. */
function Catalogue({ variant, onScroll }: PageProps & { variant: CampaignVariant }) {
  const campaign = CAMPAIGNS[variant];
  const navigation = useAppNavigation();
  const [typed, setTyped] = useState('');
  const wanted = useDebouncedSearchText(typed, SEARCH_DELAY_MS);
  const products = useScreenData(
    { variant, q: wanted },
    ({ variant: kind, q }) => CAMPAIGNS[kind].listProducts(q ? { q } : undefined),
    { loadWhenSignedOut: true },
  );
  const { active, viewProgress, reload: reloadActive } = useActiveOrders(variant);
  const { isStarting, start } = useStartOrder(variant, 'push');
  const { busy: refreshing, run: refresh } = useOneAtATime();
  const [choosing, setChoosing] = useState<TalentProduct>();

  const pick = (product: TalentProduct) => {
    if (specsOf(product).length > 1) setChoosing(product);
    else void start(product, 0);
  };
  const choose = (index: number) => {
    setChoosing(undefined);
    if (choosing) void start(choosing, index);
  };
  const reloadAll = async () => {
    await Promise.all([products.reload(), reloadActive()]);
  };

  const retry = () => void reloadAll();

  const { data, isLoading, failure } = products;
  const list = data === undefined ? undefined : readRows(data).map(talentProductFromApi);
  const page = useResultCountAnnouncement(wanted, list?.length);
  return (
    <View style={styles.page}>
      <View style={styles.search}>
        <SearchField background="card" placeholder="搜索商品标题或描述" value={typed} onChangeText={setTyped} />
      </View>
      <ScrollView
        ref={page}
        onScroll={onScroll}
        scrollEventThrottle={16}
        refreshControl={<PullToRefresh refreshing={refreshing} onRefresh={() => void refresh(reloadAll)} />}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.list}
      >
        {failure && (
          <View style={styles.state}>
            {list ? (
              <ErrorCard message={failure} onRetry={retry} />
            ) : (
              <Plate>
                <ErrorState message={failure} onRetry={retry} />
              </Plate>
            )}
          </View>
        )}
        {isLoading && <PaleProducts />}
        {list?.length === 0 && (
          <View style={styles.state}>
            <Plate>
              {wanted ? (
                <EmptyState title="没有找到相关商品" hint="换个关键词试试" />
              ) : (
                <EmptyState title="暂无可发起商品，请联系运营配置" />
              )}
            </Plate>
          </View>
        )}
        {list && list.length > 0 && (
          <DrTalentProductWaterfall
            campaign={campaign}
            products={list}
            active={active}
            isStarting={isStarting}
            onSelectProduct={pick}
            onOpenDetail={(product) => navigation.push('DrTalentProductDetail', { variant, product })}
            onViewActiveProgress={viewProgress}
          />
        )}
      </ScrollView>
      <Sheet hasCancelButton visible={Boolean(choosing)} title="选择规格" onClose={() => setChoosing(undefined)}>
        {choosing && (
          <>
            <AppText color="textSoft" numberOfLines={2}>
              {choosing.title}
            </AppText>
            <SpecList variant={variant} specs={specsOf(choosing)} disabled={isStarting(choosing)} onChoose={choose} />
          </>
        )}
      </Sheet>
    </View>
  );
}

/** Words of a state are not read on the page's own colour. */
const Plate = ({ children }: { children: React.ReactNode }) => <Card style={styles.plate}>{children}</Card>;

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: colors.coral },
  search: { flexDirection: 'row', paddingHorizontal: space.m, paddingBottom: space.m },
  list: { flexGrow: 1, paddingBottom: 88 },
  state: { paddingHorizontal: space.m, paddingBottom: space.m },
  plate: { minHeight: 360 },
});

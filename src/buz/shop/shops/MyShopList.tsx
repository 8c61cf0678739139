/*
 * Lists the merchant's shops as a group of choice cards, of which one is marked as current. The
 * list lives in this screen's state and starts from the sample data; a press on a card moves the
 * mark, and confirming the alert then leads back. Since nothing is stored elsewhere, the choice is
 * gone when the screen is mounted again. The header button and the empty state both lead to the
 * screen for binding another shop.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Picture } from '../../../components/base/Picture';
import { Tag } from '../../../components/controls/Badge';
import { ChoiceCard } from '../../../components/controls/ChoiceCard';
import { IconButton } from '../../../components/controls/IconButton';
import { Icon } from '../../../components/icons/Icon';
import { EmptyState } from '../../../components/page/PageState';
import { PullToRefresh } from '../../../components/page/PullToRefresh';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { radius, space } from '../../../components/tokens';
import { presentAlert } from '../../../platform/alerts/alert';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';

interface OwnShop {
  /**
   * Must be unique: it is the key of the card, and `switchTo` marks each shop that has this id as
   * current.
   */
  id: string;
  /**
   * `getBranchName` looks for full-width parentheses in it. A name without them, such as "酸汤粉铺",
   * is passed to the picture whole.
   */
  name: string;
  description: string;
  /**
   * A plain string, not a union, so values that `STATUSES` doesn't list are possible; they get the
   * tag "未知".
   */
  status: string;
  rating: number;
  orderCount: number;
  /**
   * When missing, the row of tags is left out. An empty array would still render the row, with its
   * top margin. The names serve as keys, so they mustn't repeat within a shop.
   */
  categories?: string[];
  avatar?: string;
  /**
   * Expected to be true for one shop at a time. It controls the card's selection, the tag "当前" and
   * the line "当前使用中".
   */
  isCurrent: boolean;
}

/** Sample data: the server doesn't list the shops of a merchant yet. */
const SAMPLE_SHOPS: OwnShop[] = [
  {
    id: '1',
    name: '酸汤鱼馆（总店）',
    description: '现杀现煮的凯里红酸汤',
    status: 'active',
    rating: 4.8,
    orderCount: 2417,
    categories: ['美食', '酸汤鱼'],
    isCurrent: true,
  },
  {
    id: '2',
    name: '酸汤鱼馆（花溪店）',
    description: '大学城旁，学生证九折',
    status: 'active',
    rating: 4.6,
    orderCount: 986,
    categories: ['美食'],
    isCurrent: false,
  },
  {
    id: '3',
    name: '酸汤粉铺',
    description: '装修中，开春见',
    status: 'inactive',
    rating: 4.5,
    orderCount: 320,
    isCurrent: false,
  },
];

/**
 * Takes the props from `Tag` itself, so that an entry can be spread into it and a tone it doesn't
 * accept fails to compile.
 */
type Status = React.ComponentProps<typeof Tag>;

const STATUSES: Record<string, Status> = {
  active: { label: '营业中', tone: 'success' },
  inactive: { label: '已暂停', tone: 'neutral' },
  pending: { label: '待审核', tone: 'warning' },
};
/**
 * Stands in when the lookup in `STATUSES` finds nothing; spreading undefined would leave the tag
 * without a label.
 */
const UNKNOWN: Status = { label: '未知', tone: 'neutral' };

/** Returns "总店" (main branch) for "酸汤鱼馆（总店）". The merchant's other shops differ only in this part. */
const getBranchName = (name: string) => /（(.+)）/.exec(name)?.[1] ?? name;

/** Lets a merchant who has several shops choose the current one. */
export function MyShopList() {
  const navigation = useAppNavigation();
  const [shops, setShops] = useState(SAMPLE_SHOPS);
  const bind = () => navigation.navigate('BindNewShop');

  const switchTo = ({ id, name }: OwnShop) => {
    // Rewrites the flag of every shop, which clears the old mark and sets the new one in a single
    // step. With shop 1 current, a press on shop 2 turns true, false, false into false, true,
    // false. Pressing the current shop changes no flag but still shows the alert.
    setShops((old) => old.map((shop) => ({ ...shop, isCurrent: shop.id === id })));
    // Going back hangs on the only button, and the alert can't be cancelled, so the merchant can't
    // stay here by dismissing it.
    presentAlert('提示', `已切换到店铺：${name}`, [{ text: '确定', onPress: navigation.goBack }], {
      cancelable: false,
    });
  };

  return (
    <Screen
      header={
        <ScreenHeader
          sample
          title="我的店铺"
          right={<IconButton name="xtianjia" label="绑定新店铺" onPress={bind} />}
        />
      }
      refreshControl={<PullToRefresh refreshing={false} />}
    >
      {shops.length === 0 ? (
        <EmptyState title="暂无店铺" action={{ label: '绑定新店铺', onPress: bind }} />
      ) : (
        <View accessibilityRole="radiogroup" aria-label="我的店铺" style={styles.shops}>
          {shops.map((shop) => (
            <ChoiceCard
              key={shop.id}
              onPage
              label={shop.name}
              selected={shop.isCurrent}
              endContent={null}
              onPress={() => switchTo(shop)}
            >
              <Picture
                shopName={getBranchName(shop.name)}
                placeholder="xdianpu"
                uri={shop.avatar}
                style={styles.picture}
              />
              <View style={styles.words}>
                <View style={styles.name}>
                  <AppText kind="title" numberOfLines={2} style={styles.shrinks}>
                    {shop.name}
                  </AppText>
                  {shop.isCurrent && <Tag label="当前" tone="lit" />}
                  <View style={styles.status}>
                    <Tag {...(STATUSES[shop.status] ?? UNKNOWN)} />
                  </View>
                </View>
                <AppText kind="small" color="textSoft" numberOfLines={2}>
                  {shop.description}
                </AppText>
                <View style={styles.line}>
                  <Icon filled name="xpingfenshoucang-" size={16} color="star" />
                  <AppText kind="small" color="textSoft" style={styles.shrinks}>
                    {shop.rating} | 累计订单 {shop.orderCount}
                  </AppText>
                </View>
                {shop.categories && (
                  <View style={[styles.line, styles.apart]}>
                    {shop.categories.map((name) => (
                      <Tag key={name} label={name} tone="gold" />
                    ))}
                  </View>
                )}
                {shop.isCurrent && (
                  <AppText kind="small" strong color="accentText" style={styles.apart}>
                    当前使用中
                  </AppText>
                )}
              </View>
            </ChoiceCard>
          ))}
        </View>
      )}
    </Screen>
  );
}

/**
 * `apart` adds to the gap of `words`: xxs from the gap plus s − xxs from the margin makes s in
 * total. In the name row, `shrinks` lets a long name give way to the tags, and the automatic
 * margin of `status` pushes its tag to the right edge.
 */
const styles = StyleSheet.create({
  shops: { gap: space.m },
  picture: { width: 56, height: 56, borderRadius: radius.m },
  words: { flex: 1, gap: space.xxs },
  name: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  shrinks: { flexShrink: 1 },
  status: { marginLeft: 'auto' },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.xs },
  apart: { marginTop: space.s - space.xxs },
});

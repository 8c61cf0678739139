/*
 * Renders a catalogue of row, list and card components, filled with literal data, next to notes on
 * when to use each one. `Lists` lays out the columns and holds the money and order samples itself,
 * while `Rows` and `People` supply the other two groups. Presses and retries in these samples end
 * in the same toast; only the switch and the two category menus change state, which lives in
 * `Rows`. Picture addresses are built from short names by two helpers, so the samples need the API
 * host to show them.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { AddButton } from '../../../components/controls/AddButton';
import { Badge, Tag } from '../../../components/controls/Badge';
import { Button } from '../../../components/controls/Button';
import { SwitchRow } from '../../../components/controls/SwitchRow';
import { Amount } from '../../../components/figures/Amount';
import { AlphabeticalList } from '../../../components/lists/AlphabeticalList';
import { Avatar } from '../../../components/lists/Avatar';
import { ConversationRow } from '../../../components/lists/ConversationRow';
import { DetailRow } from '../../../components/lists/DetailRow';
import { DotSeparatedList } from '../../../components/lists/DotSeparatedList';
import { IconGridCell } from '../../../components/lists/IconGridCell';
import { ListRow, Section } from '../../../components/lists/ListRow';
import { ListWithSideMenu } from '../../../components/lists/ListWithSideMenu';
import { OrderCard } from '../../../components/lists/OrderCard';
import { PersonRow } from '../../../components/lists/PersonRow';
import { ProductRow } from '../../../components/lists/ProductRow';
import { SideMenu } from '../../../components/lists/SideMenu';
import { SwipeableRow } from '../../../components/lists/SwipeableRow';
import { TotalsCard } from '../../../components/lists/TotalsCard';
import { TransactionRow } from '../../../components/lists/TransactionRow';
import { EmptyCard, ErrorCard } from '../../../components/page/PageState';
import { colors, radius, space } from '../../../components/tokens';
import { BASE_API_HOST } from '../../../config/settings';
import { showToast } from '../../../services/toast';
import { KitColumn, KitColumns, KitEntry, LabelledSample, SampleRow } from './kitLayout';
import { PagedListSample } from './PagedListSample';

/**
 * The helpers and `styles` used here are constants declared further down. That works because this
 * body runs at render time, after the whole module has been evaluated; rendering it during module
 * load would throw a ReferenceError. The figures aren't calculated: the order's total of 56 is
 * simply written out as 28 × 2, and again in the `ProductRow` sample, so a change to price or
 * count must be repeated by hand. `isLast` is likewise set by hand on the final ledger row.
 */
export const Lists = () => (
  <KitColumns>
    <Rows />
    <People />
    <KitColumn title="Money and orders" background="background">
      <KitEntry
        name="TotalsCard"
        use="the totals above a ledger; the note says if they are incomplete"
        not="for one number: Amount"
      >
        <TotalsCard
          totals={[
            { label: '收入', value: 678.95, color: 'accentText' },
            { label: '支出', value: -36.8 },
          ]}
          note={
            <AppText kind="small" color="textSoft">
              仅统计已加载的记录
            </AppText>
          }
        />
      </KitEntry>
      <KitEntry
        name="TransactionRow"
        use="income, expenses and reversed entries, in money or diamonds"
        not="for orders: OrderCard"
      >
        <Card unpadded style={styles.ledger}>
          <TransactionRow title="许** 在慢时光咖啡消费" typeLabel="消费分佣" time="12-22 18:20" amount={4.3} />
          <TransactionRow
            title="提现到山城银行"
            typeLabel="提现"
            time="12-21 10:05"
            amount={-200}
            onPress={showPressed}
          />
          <TransactionRow isReversed title="退款扣回" typeLabel="消费分佣" time="12-20 21:47" amount={-3.6} />
          <TransactionRow
            isLast
            currency="diamonds"
            title="连续签到 7 天奖励"
            time="12-22 08:12"
            amount={60}
            balance="余 1280"
          />
        </Card>
      </KitEntry>
      <KitEntry name="DotSeparatedList" use="short facts in a row; lines break only between two of them">
        <DotSeparatedList items={['库存 268', '销量 1286', '今日 12']} />
      </KitEntry>
      <KitEntry
        name="OrderCard"
        use="an order in a list; the button for the next step is at the right"
        not="for the order's own page: DetailRow"
      >
        <OrderCard
          shop="慢时光咖啡"
          status="待收货"
          goods={[
            { name: '手冲咖啡双杯券', picture: getFoodPicture('coffee'), spec: '热 · 少糖', price: 28, count: 2 },
          ]}
          count={2}
          time="2026-12-21 12:36"
          total={56}
        >
          <Button kind="outline" size="medium" label="查看物流" onPress={showPressed} />
          <Button kind="ink" size="medium" label="确认收货" onPress={showPressed} />
        </OrderCard>
      </KitEntry>
      <KitEntry
        name="ProductRow"
        use="a product in a cart or on the page of an order"
        not="in a list of orders: OrderCard"
      >
        <Card>
          <ProductRow
            name="手冲咖啡双杯券"
            picture={getFoodPicture('coffee')}
            spec="热 · 少糖"
            price={28}
            count={2}
            endContent={<Amount value={56} />}
          />
        </Card>
      </KitEntry>
    </KitColumn>
    <KitColumn title="A long list" background="background">
      <KitEntry
        name="PagedListView with usePagedList"
        use="a list that the server sends page by page; in this sample, the third page loads after a retry"
        not="for a short list that loads at once: FilteredPage"
      >
        <PagedListSample />
      </KitEntry>
    </KitColumn>
  </KitColumns>
);

/**
 * Takes no arguments, so whatever a component passes to its press handler never reaches
 * `showToast`.
 */
const showPressed = () => showToast('已点击');
/**
 * The name goes into the path unescaped, so it must be a plain URL segment: 'coffee' gives
 * `/pictures/coffee/1.svg` on the API host. The number is fixed, so a name always leads to the
 * same picture.
 */
const getFoodPicture = (name: string) => `${BASE_API_HOST}/pictures/${name}/1.svg`;
/**
 * These names are Chinese text and must be escaped to form one path segment: '林' becomes
 * `%E6%9E%97`. Escaping also turns a slash within a name into `%2F`, so it can't split the path.
 * The same name always gives the same address.
 */
const getFacePicture = (name: string) => `${BASE_API_HOST}/pictures/people/${encodeURIComponent(name)}.svg`;

/**
 * Each label doubles as its key, giving entries such as `{ key: '热饮', label: '热饮' }`. Labels must
 * therefore stay unique, and renaming the first one means changing the initial selection in `Rows`
 * as well.
 */
const GROUPS = ['招牌', '热饮', '甜点', '套餐'].map((label) => ({ key: label, label }));
/**
 * `picture` is a path segment for `getFoodPicture`, not a full address. `name` serves as the React
 * key where `Rows` maps over this array, so two dishes with the same name would clash there.
 */
const DISHES = [
  { name: '映月小笼包', picture: 'steamer', price: 38 },
  { name: '手冲咖啡', picture: 'coffee', price: 28 },
  { name: '草莓蛋糕', picture: 'cake', price: 32 },
];

/**
 * The props type is taken from the elements of `DISHES`, so an entry can be spread straight into
 * this component and the two can't drift apart. The middle view takes the remaining width, which
 * keeps a long name on one shortened line and the button at the right edge.
 */
const Dish = ({ name, picture, price }: (typeof DISHES)[number]) => (
  <View style={styles.dish}>
    <Avatar square uri={getFoodPicture(picture)} size={56} />
    <View style={styles.fill}>
      <AppText strong numberOfLines={1}>
        {name}
      </AppText>
      <Amount value={price} decimals="shortest" />
    </View>
    <AddButton label={`加一份${name}`} onPress={showPressed} />
  </View>
);

/**
 * One `group` state drives both the `SideMenu` and the `ListWithSideMenu` sample, so a selection
 * made in either shows in both. The dishes beside the plain `SideMenu` stay the same whichever
 * group is selected; there, only the highlighted entry follows the state.
 */
function Rows() {
  // Starts switched on. The switch's handler is async but awaits nothing, so its promise resolves
  // as soon as the state is set.
  const [muted, setMuted] = useState(true);
  // Must equal a key in `GROUPS`. The state is inferred as a plain string, so the compiler
  // wouldn't notice a key that doesn't exist.
  const [group, setGroup] = useState('招牌');
  // `ListWithSideMenu` gets new group objects on every render, but they all share the one `DISHES`
  // array: 4 groups of 3 dishes make 12 items, and each dish name occurs four times across the
  // list. Among the grid cells, the first three pass an `index` and the last passes a `color`
  // instead; `columns` is 4 to match the four cells in the row. The null in `DetailRow` is
  // deliberate input for the missing-value case.
  return (
    <KitColumn title="Rows" background="background">
      <KitEntry
        name="Section of ListRow"
        use="settings, and links to other pages"
        not="for the details of a record: DetailRow"
      >
        <Section>
          <ListRow icon="xzhanghao" label="账户安全" onPress={showPressed} />
          <ListRow icon="idCard" label="实名认证" value={<Tag label="已认证" tone="success" />} onPress={showPressed} />
          <ListRow icon="xshebeizhuangtai" label="手机号" value="138****0001" onPress={showPressed} />
          <ListRow icon="xxiaoxi-zhihui" label="消息通知" value={<Badge count={3} />} onPress={showPressed} />
          <SwitchRow
            icon="bellOff"
            label="免打扰"
            note="仍会收到消息，只是不再提醒"
            on={muted}
            onChange={async (on) => setMuted(on)}
          />
          <ListRow disabled icon="bank" label="银行卡" value="—" onPress={showPressed} />
        </Section>
      </KitEntry>
      <KitEntry
        name="DetailRow"
        use="the details of a record; a missing value is shown as -"
        not="to open another page: ListRow"
      >
        <Section>
          <DetailRow label="支付方式" value="组合支付" />
          <DetailRow copyable label="订单号" value="LM20261221123604" />
          <DetailRow label="备注" value={null} />
          <DetailRow label="店铺地址" value="贵州省贵阳市观山湖区林泉街道花果街36号" />
        </Section>
      </KitEntry>
      <KitEntry name="ListRow danger" use="an action that can't be undone, alone in its section" not="among other rows">
        <Section>
          <ListRow danger label="注销账户" onPress={showPressed} />
        </Section>
      </KitEntry>
      <KitEntry name="SideMenu" use="the product categories of a shop" not="for up to five categories: Tabs">
        <View style={styles.menu}>
          <SideMenu entries={GROUPS} selectedKey={group} onSelect={setGroup} />
          <View style={styles.dishes}>
            {DISHES.map((dish) => (
              <Dish key={dish.name} {...dish} />
            ))}
          </View>
        </View>
      </KitEntry>
      <KitEntry
        name="ListWithSideMenu"
        use="hundreds of items in groups; scrolling the list also selects the group in the menu"
        not="to show one group at a time: SideMenu"
      >
        <View style={styles.menu}>
          <ListWithSideMenu
            groups={GROUPS.map((each) => ({ ...each, items: DISHES }))}
            selectedKey={group}
            onSelect={setGroup}
            emptyText="暂无商品"
            bottomPadding={0}
            renderItem={(dish) => <Dish {...dish} />}
          />
        </View>
      </KitEntry>
      <KitEntry
        name="IconGridCell"
        use="links to other pages in a grid; neighbours have different colours"
        not="for the home page, which has its own icons"
      >
        <View style={styles.cells}>
          <IconGridCell index={0} columns={4} icon="xxiaofeiquan" label="消费券" onPress={showPressed} />
          <IconGridCell index={1} columns={4} icon="xqianbao" label="钱包" badge="新" onPress={showPressed} />
          <IconGridCell index={2} columns={4} icon="x31daifahuo" label="待收货" badge={2} onPress={showPressed} />
          <IconGridCell color="#3b82f6" columns={4} icon="xliulanjilu" label="历史记录" onPress={showPressed} />
        </View>
      </KitEntry>
      <KitEntry
        name="EmptyCard, ErrorCard"
        use="one part of a page is empty or has failed to load"
        not="for the whole page: EmptyState, ErrorState"
      >
        <View style={styles.cards}>
          <EmptyCard icon="xtuikuanshouhou" title="暂无交易记录" />
          <ErrorCard onRetry={showPressed} />
        </View>
      </KitEntry>
    </KitColumn>
  );
}

/**
 * Each string is at once the item, its key, the displayed name and the source of the picture
 * address, so duplicates would share a key. The order isn't alphabetical: 阿哲 follows 许佳宁. The last
 * name starts with a digit rather than a letter.
 */
const PEOPLE = ['陈建国', '何一鸣', '李婉清', '林晓雨', '沈知夏', '王一诺', '许佳宁', '阿哲', '8号技师'];

/**
 * Holds no state. The column passes no `background`, so it gets the default 'card', unlike the
 * other columns here.
 */
function People() {
  // `SwipeableRow` takes a function as its child and hands it `hold`, which is spread last onto
  // the `ConversationRow`. The order matters: a prop in `hold` replaces one of the same name
  // written before it, including `onPress`. `AlphabeticalList` tells `renderItem` whether a row is
  // last, and this must be passed on to `PersonRow`. For the very long name, the picture is
  // requested under a different name, so the two needn't match.
  return (
    <KitColumn title="People and chats">
      <KitEntry name="Avatar" use="round for people; square for shops and groups">
        <SampleRow>
          <LabelledSample name="person">
            <Avatar size={48} uri={getFacePicture('林晓雨')} />
          </LabelledSample>
          <LabelledSample name="letter">
            <Avatar size={48} letter="林" />
          </LabelledSample>
          <LabelledSample name="unknown">
            <Avatar size={48} />
          </LabelledSample>
          <LabelledSample name="shop">
            <Avatar square size={48} uri={getFoodPicture('coffee')} />
          </LabelledSample>
          <LabelledSample name="unknown">
            <Avatar square size={48} />
          </LabelledSample>
        </SampleRow>
      </KitEntry>
      <KitEntry name="PersonRow" use="friends, requests, invited people" not="for chats: ConversationRow">
        <View>
          <PersonRow
            name="许佳宁"
            note="通过手机号搜索"
            picture={getFacePicture('许佳宁')}
            action={{ label: '添加', onPress: showPressed }}
          />
          <PersonRow name="赵小北" note="12-20 21:47" picture={getFacePicture('赵小北')} statusText="已添加" />
          <PersonRow
            isLast
            chevron
            name="一个名字长到名片都写不下的老朋友"
            picture={getFacePicture('顾南星')}
            onPress={showPressed}
          />
        </View>
      </KitEntry>
      <KitEntry name="ConversationRow" use="a chat, which may be pinned, unread or muted">
        <View style={styles.wide}>
          <ConversationRow
            pinned
            merchant
            name="慢时光咖啡"
            picture={getFoodPicture('coffee')}
            text="豆子换成了云南小粒，欢迎来尝尝"
            time="6分钟前"
            unread={1}
          />
          <ConversationRow
            name="许佳宁"
            picture={getFacePicture('许佳宁')}
            text="到楼下了"
            time="12分钟前"
            unread={28}
          />
          <ConversationRow
            muted
            name="周末爬山小分队"
            picture={getFacePicture('周末爬山小分队')}
            text="算我一个"
            time="2小时前"
            unread={5}
          />
          <ConversationRow isLast name="王一诺" picture={getFacePicture('王一诺')} text="[图片]" time="昨天 19:02" />
        </View>
      </KitEntry>
      <KitEntry
        name="SwipeableRow"
        use="a row with hidden buttons; a long press or a right-click shows them, too"
        not="for actions that the user must find at once"
      >
        <View style={styles.wide}>
          {['林泉街道花果街贵州家常菜馆', '唐果'].map((name) => (
            <SwipeableRow
              key={name}
              title={name}
              leftActions={[{ label: '置顶', icon: 'pin', tone: 'lit', onPress: showPressed }]}
              rightActions={[
                { label: '免打扰', icon: 'bellOff', onPress: showPressed },
                { label: '删除', icon: 'xshanchu', tone: 'danger', onPress: showPressed },
              ]}
            >
              {(hold) => (
                <ConversationRow
                  isLast
                  name={name}
                  picture={getFacePicture(name)}
                  text="豆子换成了云南小粒，欢迎来尝尝"
                  time="5小时前"
                  onPress={showPressed}
                  {...hold}
                />
              )}
            </SwipeableRow>
          ))}
        </View>
      </KitEntry>
      <KitEntry name="AlphabeticalList" use="people, grouped by the first letter of their name" not="for a short list">
        <View style={styles.lettered}>
          <AlphabeticalList
            items={PEOPLE}
            keyOf={(name) => name}
            nameOf={(name) => name}
            renderItem={(name, { isLast }) => (
              <PersonRow name={name} picture={getFacePicture(name)} isLast={isLast} onPress={showPressed} />
            )}
          />
        </View>
      </KitEntry>
    </KitColumn>
  );
}

/**
 * `wide` and `lettered` use a negative margin of `space.l` to cancel the horizontal padding of
 * `KitColumn`, so their rows reach the column's edges; change one and the other must follow. The
 * fixed heights of `menu` (212) and `lettered` (360) bound the lists inside, which would otherwise
 * have no limited area to scroll in.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  menu: {
    height: 212,
    flexDirection: 'row',
    overflow: 'hidden',
    borderRadius: radius.l,
    backgroundColor: colors.card,
  },
  dishes: { flex: 1, paddingHorizontal: space.m },
  dish: { flexDirection: 'row', alignItems: 'center', gap: space.m, paddingVertical: space.s },
  ledger: { overflow: 'hidden' },
  cells: { flexDirection: 'row', paddingTop: space.xs },
  cards: { gap: space.m },
  wide: { marginHorizontal: -space.l },
  lettered: { height: 360, marginHorizontal: -space.l },
});

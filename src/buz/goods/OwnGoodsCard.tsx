/*
 * Shows one of the merchant's products as a card and carries out changes to it. The upper part
 * opens the details, and the lower part has the shelf switch, the edit button and, for drafts, a
 * delete button. Both changes run through `sendExactlyOnce`, and their outcome is reported through
 * the callbacks in `Props`. The card keeps no copy of the product, so it looks different only
 * after the parent has passed a changed `item`.
 */
import { StyleSheet, View } from 'react-native';

import { defaultIfNotFound } from '../../api/core/ApiResult';
import { readNumber, type Id } from '../../api/core/fields';
import { deleteMerchantGoods, getMerchantGoodsDetail, setMerchantGoodsShelf } from '../../api/mall/merchantGoods';
import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { NumberText } from '../../components/base/NumberText';
import { Picture } from '../../components/base/Picture';
import { Touchable } from '../../components/base/Touchable';
import { Pill, Tag } from '../../components/controls/Badge';
import { Button } from '../../components/controls/Button';
import { SwitchIndicator } from '../../components/controls/SwitchRow';
import { Amount } from '../../components/figures/Amount';
import { colors, radius, space, TEXT_BESIDE_IMAGE } from '../../components/tokens';
import { useOneAtATime } from '../../hooks/useOneAtATime';
import { presentAlert } from '../../platform/alerts/alert';
import { showAlertAndWait, showConfirm } from '../../platform/alerts/dialogs';
import { sendExactlyOnce } from '../../services/exactlyOnce/sendExactlyOnce';
import { showReasonIfNotDone } from '../../services/exactlyOnce/showReasonIfNotDone';
import { parseToDate } from '../../services/formats/displayDate';
import type { ShopGoodsItem } from '../../services/navigation/routeRecords';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { APPROVED, DRAFT, PENDING, REJECTED } from './goodsItem';

interface Props {
  item: ShopGoodsItem;
  /**
   * Sent along with each request about the product, both to change it and to load its state.
   */
  merchantId: Id;
  /** Called after the product was put on sale or taken off sale. */
  onShelfChanged: (isOnShelf: boolean) => void;
  /**
   * Called after the draft was deleted. The card doesn't hide itself, so the parent has to drop
   * the row.
   */
  onRemoved: () => void;
  /** Called if the server's response was lost. The list must then be loaded again to show the current state. */
  onOutcomeUnknown: () => void;
}

/** A product of the merchant, with buttons to put it on sale and to edit it. */
export const OwnGoodsCard = (props: Props) => (
  <Card style={styles.card}>
    <GoodsSummary item={props.item} />
    {/* The list reuses its cards for other products. The `key` resets the busy state of the buttons. */}
    <GoodsActions key={props.item.id} {...props} />
  </Card>
);

/**
 * The upper part of the card. Pressing it hands the whole product to the details screen, which can
 * then show it before anything is loaded.
 */
function GoodsSummary({ item }: Pick<Props, 'item'>) {
  const { navigate } = useAppNavigation();
  const { name } = item;
  // Undefined for an approved product on sale, which therefore has no badge on its picture.
  const badge = getStatusBadge(item);
  // Empty parts are left out of the spoken label. A draft with neither name nor category and a
  // price of 44 is read as `44 元`, without leading commas.
  return (
    <Touchable
      accessibilityLabel={[name, item.category, `${item.price} 元`].filter(Boolean).join('，')}
      style={styles.product}
      onPress={() => navigate('ShopGoodsDetail', { product: item })}
    >
      <View style={styles.object}>
        <View>
          <Picture isProduct uri={item.image} style={styles.picture} />
          {badge && (
            <View style={styles.badge}>
              <Pill small {...badge} />
            </View>
          )}
        </View>
        <View style={styles.words}>
          <AppText kind="title" numberOfLines={2}>
            {name}
          </AppText>
          {item.category !== '' && <Tag tone="gold" label={item.category} />}
          <View style={styles.prices}>
            <Amount value={item.price} formerPrice={item.originalPrice} size="m" />
          </View>
        </View>
      </View>
      <View style={styles.facts}>
        <Fact label="库存: " value={item.stock} />
        <Fact label="销量: " value={item.sales} />
        <AppText kind="small" color="textSoft">
          {formatMonthAndDay(item.createdAt)}
        </AppText>
      </View>
    </Touchable>
  );
}

/**
 * The lower part of the card. Switching and deleting each have their own busy state, so one button
 * doesn't show the other's progress.
 */
function GoodsActions({ item, merchantId, onShelfChanged, onRemoved, onOutcomeUnknown }: Props) {
  const { navigate } = useAppNavigation();
  const shelving = useOneAtATime();
  const deleting = useOneAtATime();
  const { name, status, isOnShelf } = item;
  // Names the product in messages. A product may have an empty name, hence the substitute.
  const actionName = `「${name || '未命名'}」`;
  // The `!` holds because `getStatusBadge` returns a badge for drafts and pending products
  // whatever `isOnShelf` says. A rejected product shows its shelf state here, while its badge
  // tells of the rejection.
  const shelf = status === DRAFT || status === PENDING ? getStatusBadge(item)!.label : isOnShelf ? '上架中' : '已下架';
  // The switch is disabled for these states, since only an approved product can be put on sale.
  const isFixed = status === DRAFT || status === PENDING || status === REJECTED;

  // Asks the server for the opposite of the shelf state that was shown when the switch was
  // pressed.
  const toggleShelf = () =>
    shelving.run(async (origin) => {
      // The disabled switch already covers drafts, pending and rejected products, so this catches
      // any other status. It only blocks putting on sale; a product on sale can still be taken
      // off.
      if (!isOnShelf && status !== APPROVED) return presentAlert('提示', '仅审核通过后的商品才能上架，请等待平台审核');
      // The request names the wanted state, 1 for on sale and 0 for off sale, instead of asking
      // for a flip. This is what lets `loadServerState` compare it with the server's state.
      const shelf_status: 0 | 1 = isOnShelf ? 0 : 1;
      await sendExactlyOnce(
        {
          kind: 'shelve goods',
          target: { id: item.id, merchant_id: merchantId, shelf_status },
          actionName,
          whereToCheck: '商品管理',
          // Reduces the loaded product to a yes or no: whether the server already has the wanted
          // shelf state. The rest of the response is passed on unchanged. The ids come from
          // `target`, so the check concerns the same product as the request.
          loadServerState: async ({ target }) => {
            const { data, ...response } = await getMerchantGoodsDetail(target.id, target.merchant_id);
            return { ...response, data: readNumber(data?.shelf_status) === target.shelf_status };
          },
          // The id is a separate argument; `shelf` keeps the merchant id and the wanted state.
          send: ({ target: { id, ...shelf } }) => setMerchantGoodsShelf(id, shelf),
          failureMessage: '操作失败',
        },
        async (moved, origin) => {
          // Stops if the change isn't confirmed. Only an unknown outcome makes the list load
          // again; after a plain failure, the shown state is still right.
          if (showReasonIfNotDone(moved, origin)) return moved.outcome === 'unknown' && onOutcomeUnknown();
          // Runs before the alert, so the list is updated without waiting for the merchant to
          // close it. `isOnShelf` still has its value from before the change here, which is why it
          // is negated and why the message below names the opposite state.
          onShelfChanged(!isOnShelf);
          return showAlertAndWait(origin, '提示', moved.message || (isOnShelf ? '已下架' : '已上架'), [
            { text: '确定' },
          ]);
        },
        origin,
      );
    });

  // Deletes the product after a confirmation. The button for it is only rendered for drafts.
  const deleteDraft = () =>
    deleting.run(async (origin) => {
      const question = `确定要彻底删除草稿${actionName}吗？删除后不可恢复。`;
      // Asked inside `run`, so the deletion counts as busy while the dialog is open and editing
      // stays disabled. Answering no ends it before anything is sent.
      if (!(await showConfirm(origin, '确认删除', question, { yes: '删除', no: '取消', isDestructive: true }))) return;
      await sendExactlyOnce(
        {
          kind: 'delete goods',
          target: { id: item.id, merchantId },
          actionName,
          whereToCheck: '商品管理',
          // A product that can't be found proves that the deletion was done: `defaultIfNotFound`
          // supplies null for it, and the result is `'gone'`. While the product still exists, the
          // result is false.
          loadServerState: async ({ target }) => {
            const response = await getMerchantGoodsDetail(target.id, target.merchantId);
            const { data, ...result } = defaultIfNotFound(response, null);
            return { ...result, data: !data && 'gone' };
          },
          send: ({ target }) => deleteMerchantGoods(target.id, target.merchantId),
          failureMessage: '请稍后重试',
        },
        (deleted, origin) => {
          // The row is removed only if there was no reason to show. With an unknown outcome, the
          // draft may or may not exist, so the parent has to find out.
          if (!showReasonIfNotDone(deleted, origin, '删除失败')) onRemoved();
          else if (deleted.outcome === 'unknown') onOutcomeUnknown();
        },
        origin,
      );
    });

  return (
    <View style={styles.foot}>
      <Touchable
        accessibilityRole="switch"
        accessibilityLabel={`上架${name}`}
        aria-checked={isOnShelf}
        aria-busy={shelving.busy}
        disabled={isFixed}
        style={styles.shelf}
        onPress={() => void toggleShelf()}
      >
        <SwitchIndicator on={isOnShelf} busy={shelving.busy} disabled={isFixed} />
        <AppText strong color={isOnShelf ? 'success' : 'textSoft'} numberOfLines={1}>
          {shelf}
        </AppText>
      </Touchable>
      {status === DRAFT && (
        <Button
          label="删除"
          labelSuffix={name || '未命名'}
          kind="danger"
          size="medium"
          busy={deleting.busy}
          style={styles.button}
          onPress={() => void deleteDraft()}
        />
      )}
      <Button
        label="编辑"
        labelSuffix={name || '未命名'}
        kind="outline"
        size="medium"
        icon="edit"
        disabled={deleting.busy}
        style={styles.button}
        onPress={() => navigate('ShopGoodsEdit', { product: item })}
      />
    </View>
  );
}

const Fact = ({ label, value }: { label: string; value: number }) => (
  <AppText kind="small" color="textSoft">
    {label}
    <NumberText size="xs" style={styles.figure}>
      {value}
    </NumberText>
  </AppText>
);

/**
 * Approval comes before the shelf state: a pending product reads 待审核 and not 已下架, though it isn't
 * on sale either. `as const` keeps the tones as literal types, as `Pill` receives them directly.
 */
function getStatusBadge({ status, isOnShelf }: ShopGoodsItem) {
  if (status === DRAFT) return { label: '草稿', tone: 'ink' } as const;
  if (status === PENDING) return { label: '待审核', tone: 'bright' } as const;
  if (status === REJECTED) return { label: '已拒绝', tone: 'danger' } as const;
  return isOnShelf ? undefined : ({ label: '已下架', tone: 'ink' } as const);
}

/**
 * Gives `12月3日` for the third of December; `getMonth` counts from 0, hence the 1. A date that
 * can't be parsed gives an empty text.
 */
function formatMonthAndDay(createdAt: string): string {
  const date = parseToDate(createdAt);
  return date ? `${date.getMonth() + 1}月${date.getDate()}日` : '';
}

const styles = StyleSheet.create({
  card: { paddingHorizontal: space.m, paddingTop: space.m, paddingBottom: space.xs },
  product: { gap: space.s, paddingBottom: space.s },
  object: { flexDirection: 'row', flexWrap: 'wrap', gap: space.m },
  picture: { width: 104, height: 104, borderRadius: radius.m },
  badge: { position: 'absolute', left: 6, top: 6 },
  words: { ...TEXT_BESIDE_IMAGE, gap: space.xs },
  prices: { marginTop: 'auto' },
  facts: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.m },
  figure: { fontSize: 13, lineHeight: 20 },
  foot: {
    minHeight: 52,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignContent: 'center',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: space.s,
    paddingVertical: space.xs,
    borderTopWidth: 1,
    borderTopColor: colors.line,
  },
  shelf: { flexGrow: 1, minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: space.s },
  button: { paddingHorizontal: space.l },
});

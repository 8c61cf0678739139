/*
 * Edits one product as a form and sends it either as a draft or for review. The values live in
 * useRecordForm; the inputs clean what is typed and write it back through change, while photos use
 * an updater function. Saving goes through form.send, which gets a request step that builds the
 * body and adds or changes the product, and a follow-up step that announces the save, waits for
 * the dialog and leaves the screen. The shop menu is loaded here because both its field and the
 * request step need it.
 */
import { useRef, useState } from 'react';
import { StyleSheet, View, type ScrollViewInstance } from 'react-native';

import { apiService } from '../../../api/ApiService';
import type { ApiResult } from '../../../api/core/ApiResult';
import type { Id } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Button, ButtonRow } from '../../../components/controls/Button';
import { FieldPair } from '../../../components/controls/FieldPair';
import { SwitchRow } from '../../../components/controls/SwitchRow';
import { TextField } from '../../../components/controls/TextField';
import { AnnouncedText } from '../../../components/page/AnnouncedText';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { space } from '../../../components/tokens';
import { useIsUnmounted } from '../../../hooks/useIsUnmounted';
import { useRecordForm } from '../../../hooks/useRecordForm';
import { useScreenData } from '../../../hooks/useScreenData';
import { presentAlert } from '../../../platform/alerts/alert';
import { showAlertAndWait } from '../../../platform/alerts/dialogs';
import { appEvents } from '../../../services/appEvents';
import { cleanAmountText } from '../../../services/formats/money';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { addGoods } from './addGoods';
import { CategoryField } from './CategoryField';
import { changeGoods } from './changeGoods';
import { DividendPreview } from './DividendPreview';
import { findMenuEntry } from './findMenuEntry';
import { FormCard } from './FormCard';
import { getAdjustedOriginalPrice, getGoodsChecks, toGoodsRequestBody, type GoodsForm } from './goodsForm';
import { GoodsPhotosField } from './GoodsPhotosField';
import { ShopMenuField } from './ShopMenuField';

interface Props {
  /** Undefined for a new product. */
  id?: string;
  title: string;
  /**
   * Both parts may be missing. Without merchantId the form can still be filled in, but save stops
   * with a message before anything is sent.
   */
  shop: { merchantId?: Id; shopCategory?: Id };
  /** The product as it is stored on the server, or an empty form for a new one. */
  stored: GoodsForm;
  /** Loads the stored product again right before saving, because another device may have changed it. */
  loadStored?: () => Promise<ApiResult<GoodsForm>>;
}

/**
 * Fields whose inputs pass through decimalField or wholeNumberField. Their values stay text while
 * the user types, so an unfinished entry such as "12." needn't be a valid number yet. The type
 * also keeps those helpers away from the switches and the photo list, which don't hold text.
 */
type NumberFieldName =
  | 'original_price'
  | 'price'
  | 'profit_rate'
  | 'stock_quantity'
  | 'limit_buy_quantity'
  | 'min_buy_quantity'
  | 'weight'
  | 'shelf_life_days'
  | 'delivery_range';

/** If saving takes longer than this, a message says that it is still running. */
const SLOW_REQUEST_MS = 4000;

/** The weight is entered in kilograms, so three decimals are grams. */
const WEIGHT_DECIMALS = 3;

/** Time until the keyboard is fully open. */
const KEYBOARD_ANIMATION_MS = 150;
/**
 * Distance in layout units that stays visible above the description card after scrolling, so that
 * the card doesn't stick to the top edge.
 */
const SPACE_ABOVE_DESCRIPTION = 100;

export function GoodsEditor({ id, title, shop, stored, loadStored }: Props) {
  const { goBack } = useAppNavigation();
  const isUnmounted = useIsUnmounted();
  const scrollRef = useRef<ScrollViewInstance>(null);
  // Kept in a ref because only the delayed scroll reads it. A layout change therefore causes no
  // extra render.
  const descriptionTop = useRef(0);
  const [isSlow, setSlow] = useState(false);
  /**
   * Shows the message about a slow network if saving takes long. Returns a function that cancels the timer and hides
   * the message.
   */
  const startSlowRequestTimer = () => {
    // A request that ends after 1 second clears the timer at 4000 ms before it fires, so the
    // message never appears. One that takes 6 seconds shows it for about the last 2. The returned
    // function has to run on failure too, or the message would stay in the footer.
    const timer = setTimeout(() => setSlow(true), SLOW_REQUEST_MS);
    return () => {
      clearTimeout(timer);
      setSlow(false);
    };
  };
  // A new product shares the record id "new" and is the one case that clears after submitting. In
  // loadCurrent, loadStored() starts first and startSlowRequestTimer() runs right after it, in the
  // same expression. What finally receives is the returned stop function, so the message is hidden
  // whether loading succeeds or fails. Without loadStored there is no loadCurrent either.
  const form = useRecordForm({ kind: 'article', recordId: id ?? 'new' }, stored, {
    check: getGoodsChecks,
    clearsAfterSubmit: !id,
    loadCurrent: loadStored && (() => loadStored().finally(startSlowRequestTimer())),
  });
  const { values, change, field, busy, uploads } = form;
  // Loaded in the editor and handed to ShopMenuField, so that the choice on screen and the id sent
  // by save come from the same menu data.
  const menu = useScreenData(() => apiService.getShopCustomMenu());

  // Builds the props of an input for amounts. The spread comes first so that the onChangeText
  // below replaces the one that field may supply; in the reverse order the typed text could reach
  // the form without being cleaned.
  const decimalField = (name: NumberFieldName, maxDecimals?: number) => ({
    ...field(name),
    inputMode: 'decimal' as const,
    // When maxDecimals is left out, cleanAmountText applies its own default. Only the weight
    // passes a limit, which is 3.
    onChangeText: (text: string) => change({ [name]: cleanAmountText(text, maxDecimals) }),
  });
  // Works like decimalField, but for counts, where neither a decimal point nor a sign may remain.
  const wholeNumberField = (name: NumberFieldName) => ({
    ...field(name),
    inputMode: 'numeric' as const,
    // NFKC first turns full-width digits into ASCII ones, because \D would otherwise delete them.
    // "１２件" becomes "12件" and then "12". Text without digits becomes an empty string, not 0.
    onChangeText: (text: string) => change({ [name]: text.normalize('NFKC').replace(/\D/g, '') }),
  });

  /**
   * The original price before and after it was last raised automatically. If the user corrects a mistyped price, the
   * earlier original price is restored.
   */
  const lastPriceRaise = useRef({ from: '', to: '' });
  // Runs when the price field loses focus, not on each keystroke, so a half-typed price doesn't
  // move the original price. The updater form of change supplies the latest values.
  const raiseOriginalPriceIfNeeded = () =>
    change((typed) => {
      // Suppose the original price is 50 and the price is mistyped as 500, which raises the
      // original price to 500. The ref then holds from 50 and to 500.
      const { from, to } = lastPriceRaise.current;
      // A field that still shows the raised value wasn't touched by the user, so the calculation
      // starts again from the earlier one. With the price corrected to 40, the 500 goes back to 50
      // before it is checked again. If the user has typed 600 instead, it differs from 500 and
      // stays the starting point.
      const original_price = typed.original_price === to ? from : typed.original_price;
      // Stores the restored value as from, not the raised one. Several corrections in a row
      // therefore all go back to what the user entered.
      lastPriceRaise.current = { from: original_price, to: getAdjustedOriginalPrice({ ...typed, original_price }) };
      return { original_price: lastPriceRaise.current.to };
    });

  // Both footer buttons end here. The flag asDraft decides the request body, the final message and
  // the checks passed to form.send.
  const save = (asDraft: boolean) => {
    const { merchantId } = shop;
    if (!merchantId) return presentAlert('提示', '请先完成商家入驻');
    // The last argument is a function returning an empty list for a draft, so an unfinished
    // product can be kept. A submission passes undefined there and brings no checks of its own.
    // The promise is dropped on purpose, since results are reported through the callbacks.
    void form.send(
      (filled, showResult, origin) => {
        // Send the id of the menu entry exactly as the menu contains it, as a number or as text. Otherwise the shop
        // page doesn't find the product.
        const custom_menu_id = findMenuEntry(menu.data, filled.custom_menu_id)?.id ?? filled.custom_menu_id;
        // The menu id is replaced in a copy, so the form keeps the value the user chose. If the
        // menu isn't loaded or no longer has the entry, the chosen id is sent as it is.
        const goods = toGoodsRequestBody({ ...filled, custom_menu_id }, merchantId, asDraft);
        // Starts just before the request, separately from the timer that covers loading the stored
        // product. Each of the two phases therefore gets its own 4 seconds.
        const stopSlowRequestTimer = startSlowRequestTimer();
        // Passed on in place of showResult, so that the slow message is gone before the result
        // appears. All arguments and the return value go through unchanged, which keeps the
        // wrapper interchangeable with the original callback.
        const showResultAndStopTimer: typeof showResult = (...end) => {
          stopSlowRequestTimer();
          return showResult(...end);
        };
        // The presence of id alone decides between changing and adding. Both functions take the
        // same body, callback and origin.
        return id
          ? changeGoods(id, goods, showResultAndStopTimer, origin)
          : addGoods(goods, showResultAndStopTimer, origin);
      },
      async (_done, _sent, origin) => {
        // Sent before the dialog opens, so listeners learn of the saved product without waiting
        // for the user to confirm.
        appEvents.emit('shopGoodsSaved', { isNew: !id });
        await showAlertAndWait(origin, '提示', (id ? UPDATED_MESSAGES : ADDED_MESSAGES)[asDraft ? 'draft' : 'review'], [
          { text: '确定' },
        ]);
        // The user may have left while the dialog was open. Going back then would close a
        // different screen.
        if (!isUnmounted.current) goBack();
      },
      asDraft ? () => [] : undefined,
    );
  };

  // Scrolling waits until the keyboard has opened, because the visible area changes during the
  // animation. A card at 900 scrolls to 800; one at 60 would give -40 and is limited to 0.
  const scrollToDescription = () =>
    setTimeout(
      () => scrollRef.current?.scrollTo({ y: Math.max(0, descriptionTop.current - SPACE_ABOVE_DESCRIPTION) }),
      KEYBOARD_ANIMATION_MS,
    );

  // Saving locks the fields and both buttons. A running upload disables just the buttons, so the
  // user can keep typing but can't send a product whose photos are still on the way. Photo changes
  // are functions applied to the current list, which lets an upload that ends late add to newer
  // edits instead of overwriting them.
  return (
    <Screen
      scrollRef={scrollRef}
      fieldsLocked={busy}
      header={<ScreenHeader title={title} />}
      footer={
        <>
          {isSlow && (
            <AnnouncedText color="textSoft" style={styles.late}>
              网络较慢，仍在提交，请稍候…
            </AnnouncedText>
          )}
          <ButtonRow>
            <Button
              label="保存草稿"
              kind="outline"
              disabled={busy || uploads.busy}
              style={styles.draft}
              onPress={() => save(true)}
            />
            <Button label="提交审核" busy={busy} disabled={uploads.busy} onPress={() => save(false)} />
          </ButtonRow>
        </>
      }
    >
      <Card>
        <GoodsPhotosField
          images={values.images}
          uploads={uploads}
          onChange={(next) => change(({ images }) => ({ images: next(images) }))}
        />
      </Card>
      <FormCard title="基本信息">
        <TextField required label="商品名称" placeholder="请输入商品名称" {...field('goods_name')} />
        <CategoryField
          form={field('category_name').form}
          shopCategory={shop.shopCategory}
          name={values.category_name}
          // A category name that the user types has no id, so keep the previous id.
          onChange={(category_name, category_id = values.category_id) => change({ category_name, category_id })}
        />
        <ShopMenuField
          menu={menu}
          chosen={values.custom_menu_id}
          onChange={(custom_menu_id) => change({ custom_menu_id })}
        />
      </FormCard>
      <FormCard title="价格信息">
        <FieldPair>
          <TextField label="商品原价" prefix="¥" placeholder="请输入商品原价" {...decimalField('original_price')} />
          <TextField
            required
            label="折扣价（售价）"
            prefix="¥"
            placeholder="请输入折扣价"
            onBlur={raiseOriginalPriceIfNeeded}
            {...decimalField('price')}
          />
        </FieldPair>
      </FormCard>
      <FormCard title="让利积分设置">
        <TextField
          label="让利积分比例"
          placeholder="请输入让利积分比例（5-25）"
          hint="设置商品让利给用户的积分比例（5-25%）"
          endContent={
            <AppText kind="lead" color="textSoft" style={styles.percent}>
              %
            </AppText>
          }
          {...decimalField('profit_rate')}
        />
        <DividendPreview ratio={values.profit_rate} price={values.price} />
      </FormCard>
      <FormCard title="库存信息">
        <TextField
          label="库存数量（选填，不填为不限制）"
          placeholder="选填，不填表示库存不限制"
          {...wholeNumberField('stock_quantity')}
        />
      </FormCard>
      <FormCard title="规格与单位（选填）">
        <TextField label="规格" placeholder="如：500ml、1kg、一箱" {...field('spec')} />
        <TextField label="单位" placeholder="如：件、盒、箱、kg、g、ml、L" {...field('unit')} />
      </FormCard>
      <FormCard title="限购与起购（选填）">
        <TextField label="限购数量" placeholder="0 表示不限购" {...wholeNumberField('limit_buy_quantity')} />
        <TextField label="起购数量" placeholder="最少购买数量，如 2" {...wholeNumberField('min_buy_quantity')} />
      </FormCard>
      <View
        onLayout={({ nativeEvent }) => {
          // The position is relative to the parent, so this wrapper has to stay directly inside
          // the scrolled content for scrollTo to hit it. The wrapper exists because FormCard takes
          // no onLayout.
          descriptionTop.current = nativeEvent.layout.y;
        }}
      >
        <FormCard title="商品描述">
          <TextField
            multiline
            accessibilityLabel="商品描述"
            placeholder="请输入商品描述（选填）"
            onFocus={scrollToDescription}
            {...field('description')}
          />
        </FormCard>
      </View>
      <FormCard title="更多信息（选填）">
        <FieldPair>
          <TextField label="重量（kg）" placeholder="用于配送费计算" {...decimalField('weight', WEIGHT_DECIMALS)} />
          <TextField label="保质期（天）" placeholder="如：7" {...wholeNumberField('shelf_life_days')} />
        </FieldPair>
        <TextField label="新鲜度说明" placeholder="如：当日新鲜、次日达" {...field('freshness_desc')} />
        <TextField label="供应商/来源" placeholder="本地供应商信息" {...field('supplier')} />
      </FormCard>
      <FormCard title="配送与自取（选填）">
        <View style={styles.switches}>
          <SwitchRow
            label="支持到店自取"
            on={values.support_pickup}
            onChange={async (support_pickup) => change({ support_pickup })}
          />
          <SwitchRow
            label="支持即时配送（30分钟-1小时）"
            on={values.support_instant_delivery}
            onChange={async (support_instant_delivery) => change({ support_instant_delivery })}
          />
        </View>
        <FieldPair>
          <TextField label="预计送达时间" placeholder="如：30-60分钟" {...field('estimated_delivery_time')} />
          <TextField label="配送范围（公里）" placeholder="如：3" {...decimalField('delivery_range')} />
        </FieldPair>
      </FormCard>
      <FormCard title="商品详情（选填）" hint="详细说明，可多行">
        <TextField
          multiline
          accessibilityLabel="商品详情"
          placeholder="商品详情、使用说明等"
          {...field('detail_content')}
        />
      </FormCard>
    </Screen>
  );
}

/**
 * The keys match those that save picks with asDraft. UPDATED_MESSAGES needs the same two keys,
 * since one expression indexes both objects.
 */
const ADDED_MESSAGES = {
  draft: '草稿已保存，可在草稿箱中继续编辑或提交审核。',
  review: '提交成功，等待审核。审核通过后可上架销售。',
};
const UPDATED_MESSAGES = { draft: '草稿已保存', review: '已提交审核，审核通过后可上架销售。' };

const styles = StyleSheet.create({
  late: { marginBottom: space.s },
  draft: { paddingHorizontal: space.xs },
  percent: { paddingRight: space.m },
  // Cancels the card's padding, because the switch rows already have the same padding.
  switches: { margin: -space.l, marginVertical: -space.s },
});

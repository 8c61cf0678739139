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
import { FormCard } from './FormCard';
import { checksOf, draftOf, formerPrice, type GoodsForm } from './goodsForm';
import { GoodsPhotos } from './GoodsPhotos';
import { entryOf } from './menuEntry';
import { MenuField } from './MenuField';

interface Props {
  /** Of the article that is changed; a new one has none yet. */
  id?: string;
  title: string;
  shop: { merchantId?: Id; shopCategory?: Id };
  /** As the article is stored now, or an empty one. */
  stored: GoodsForm;
  /** Tells how it is stored by now. */
  read?: () => Promise<ApiResult<GoodsForm>>;
}

type Figures =
  | 'original_price'
  | 'price'
  | 'profit_rate'
  | 'stock_quantity'
  | 'limit_buy_quantity'
  | 'min_buy_quantity'
  | 'weight'
  | 'shelf_life_days'
  | 'delivery_range';

/** From then on people wonder whether anything happens. */
const LATE_MS = 4000;

/** Decimals of a weight in kilograms. */
const GRAMS = 3;

/** Until the keyboard has come up. */
const KEYBOARD_MS = 150;
const ABOVE_DESCRIPTION = 100;

export function GoodsEditor({ id, title, shop, stored, read }: Props) {
  const { goBack } = useAppNavigation();
  const isUnmounted = useIsUnmounted();
  const page = useRef<ScrollViewInstance>(null);
  const descriptionTop = useRef(0);
  const [isLate, setLate] = useState(false);
  /** Gives what ends it. */
  const noteWhenLate = () => {
    const timer = setTimeout(() => setLate(true), LATE_MS);
    return () => {
      clearTimeout(timer);
      setLate(false);
    };
  };
  const form = useRecordForm({ kind: 'article', recordId: id ?? 'new' }, stored, {
    check: checksOf,
    clearsAfterSubmit: !id,
    loadCurrent: read && (() => read().finally(noteWhenLate())),
  });
  const { values, change, field, busy, uploads } = form;
  const menu = useScreenData(() => apiService.getShopCustomMenu());

  const decimal = (name: Figures, mostDecimals?: number) => ({
    ...field(name),
    inputMode: 'decimal' as const,
    onChangeText: (text: string) => change({ [name]: cleanAmountText(text, mostDecimals) }),
  });
  const whole = (name: Figures) => ({
    ...field(name),
    inputMode: 'numeric' as const,
    onChangeText: (text: string) => change({ [name]: text.normalize('NFKC').replace(/\D/g, '') }),
  });

  /** How the former price rose with the present one, which may have been a slip. */
  const raised = useRef({ from: '', to: '' });
  const followPrice = () =>
    change((typed) => {
      const { from, to } = raised.current;
      const original_price = typed.original_price === to ? from : typed.original_price;
      raised.current = { from: original_price, to: formerPrice({ ...typed, original_price }) };
      return { original_price: raised.current.to };
    });

  const save = (asDraft: boolean) => {
    const { merchantId } = shop;
    if (!merchantId) return presentAlert('提示', '请先完成商家入驻');
    void form.send(
      (filled, showResult, origin) => {
        // Shops find their goods under an entry only by the id as the menu writes it.
        const custom_menu_id = entryOf(menu.data, filled.custom_menu_id)?.id ?? filled.custom_menu_id;
        const goods = draftOf({ ...filled, custom_menu_id }, merchantId, asDraft);
        const endNote = noteWhenLate();
        const tellInTime: typeof showResult = (...end) => {
          endNote();
          return showResult(...end);
        };
        return id ? changeGoods(id, goods, tellInTime, origin) : addGoods(goods, tellInTime, origin);
      },
      async (_done, _sent, origin) => {
        appEvents.emit('shopGoodsSaved');
        await showAlertAndWait(origin, '提示', (id ? CHANGED : ADDED)[asDraft ? 'draft' : 'review'], [
          { text: '确定' },
        ]);
        if (!isUnmounted.current) goBack();
      },
      asDraft ? () => [] : undefined,
    );
  };

  const showDescription = () =>
    setTimeout(
      () => page.current?.scrollTo({ y: Math.max(0, descriptionTop.current - ABOVE_DESCRIPTION) }),
      KEYBOARD_MS,
    );

  return (
    <Screen
      scrollRef={page}
      fieldsLocked={busy}
      header={<ScreenHeader title={title} />}
      footer={
        <>
          {isLate && (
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
        <GoodsPhotos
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
          // A word that is typed is no other category.
          onChange={(category_name, category_id = values.category_id) => change({ category_name, category_id })}
        />
        <MenuField
          menu={menu}
          chosen={values.custom_menu_id}
          onChange={(custom_menu_id) => change({ custom_menu_id })}
        />
      </FormCard>
      <FormCard title="价格信息">
        <FieldPair>
          <TextField label="商品原价" prefix="¥" placeholder="请输入商品原价" {...decimal('original_price')} />
          <TextField
            required
            label="折扣价（售价）"
            prefix="¥"
            placeholder="请输入折扣价"
            onBlur={followPrice}
            {...decimal('price')}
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
          {...decimal('profit_rate')}
        />
        <DividendPreview ratio={values.profit_rate} price={values.price} />
      </FormCard>
      <FormCard title="库存信息">
        <TextField
          label="库存数量（选填，不填为不限制）"
          placeholder="选填，不填表示库存不限制"
          {...whole('stock_quantity')}
        />
      </FormCard>
      <FormCard title="规格与单位（选填）">
        <TextField label="规格" placeholder="如：500ml、1kg、一箱" {...field('spec')} />
        <TextField label="单位" placeholder="如：件、盒、箱、kg、g、ml、L" {...field('unit')} />
      </FormCard>
      <FormCard title="限购与起购（选填）">
        <TextField label="限购数量" placeholder="0 表示不限购" {...whole('limit_buy_quantity')} />
        <TextField label="起购数量" placeholder="最少购买数量，如 2" {...whole('min_buy_quantity')} />
      </FormCard>
      <View
        onLayout={({ nativeEvent }) => {
          descriptionTop.current = nativeEvent.layout.y;
        }}
      >
        <FormCard title="商品描述">
          <TextField
            multiline
            accessibilityLabel="商品描述"
            placeholder="请输入商品描述（选填）"
            onFocus={showDescription}
            {...field('description')}
          />
        </FormCard>
      </View>
      <FormCard title="更多信息（选填）">
        <FieldPair>
          <TextField label="重量（kg）" placeholder="用于配送费计算" {...decimal('weight', GRAMS)} />
          <TextField label="保质期（天）" placeholder="如：7" {...whole('shelf_life_days')} />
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
          <TextField label="配送范围（公里）" placeholder="如：3" {...decimal('delivery_range')} />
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

const ADDED = {
  draft: '草稿已保存，可在草稿箱中继续编辑或提交审核。',
  review: '提交成功，等待审核。审核通过后可上架销售。',
};
const CHANGED = { draft: '草稿已保存', review: '已提交审核，审核通过后可上架销售。' };

const styles = StyleSheet.create({
  late: { marginBottom: space.s },
  draft: { paddingHorizontal: space.xs },
  percent: { paddingRight: space.m },
  // The rows bring the card's margin with them.
  switches: { margin: -space.l, marginVertical: -space.s },
});

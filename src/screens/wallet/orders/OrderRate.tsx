/*
 * Collects a star rating and a comment for each product of the order given by the route. All
 * ratings live in one form, keyed by product id, and each Rating card edits its own entry through
 * onChange. Pressing the button only sets submitting. An effect then waits for SUBMIT_DELAY_MS,
 * releases the button and submits the form, whose callback shows the thanks. Confirming that
 * message leaves the screen.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { readRows, readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Picture } from '../../../components/base/Picture';
import { Button } from '../../../components/controls/Button';
import { StarRatingInput } from '../../../components/controls/StarRating';
import { TextField, type TextFieldProps } from '../../../components/controls/TextField';
import { Icon } from '../../../components/icons/Icon';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { radius, space } from '../../../components/tokens';
import { useForm } from '../../../hooks/useForm';
import { presentAlert } from '../../../platform/alerts/alert';
import type { OrderToRate } from '../../../services/navigation/routes';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useParams } from '../../../services/navigation/useParams';

/**
 * Stands in only when the route brings no order data. Its product ids must differ, because they
 * become the keys of the ratings.
 */
const SAMPLE_ORDER: OrderToRate = {
  orderId: '202612210001',
  shopName: '示例店铺',
  products: [
    { id: '1', name: '手冲咖啡双杯券', spec: '热 · 中杯' },
    { id: '2', name: '草莓蛋糕', spec: '6 寸' },
    { id: '3', name: '鲜花花束', spec: '标准款' },
  ],
};

/** The keys are product ids. */
type Ratings = Record<string, { stars: number; comment: string }>;

/**
 * Each product starts from this same object, so a change must build a new object, as Rating does,
 * and never write into this one. A product that the user doesn't touch counts as five stars.
 */
const UNRATED = { stars: 5, comment: '' };
/**
 * Also the time for which the button stays disabled.
 */
const SUBMIT_DELAY_MS = 1000;

/** The user rates each product of an order. Nothing is sent, because the server doesn't accept ratings yet. */
export function OrderRate() {
  const navigation = useAppNavigation();
  const order = useParams('OrderRate').orderData ?? SAMPLE_ORDER;
  const products = readRows(order.products);
  // The form is tied to the order id, and starts with one entry for each product. Products 1, 2
  // and 3 give three entries, each with 5 stars and no comment. Two products with the same id
  // would share one entry.
  const ratings = useForm<Ratings>(
    { kind: 'rating', recordId: readText(order.orderId) },
    Object.fromEntries(products.map(({ id }) => [readText(id), UNRATED])),
  );
  const [submitting, setSubmitting] = useState(false);

  // As an effect event, this uses the latest ratings and navigation when the timer fires. If they
  // were dependencies of the effect instead, an edit during the wait could start the delay again.
  const showThanks = useEffectEvent(
    () =>
      void ratings.submit(() => {
        // The screen closes when the user presses the button in the message, not when the message
        // appears.
        presentAlert('评价成功', '感谢您的评价！', [{ text: '确定', onPress: navigation.goBack }]);
        return true;
      }),
  );
  useEffect(() => {
    if (!submitting) return undefined;
    // If the user leaves the screen in the meantime, the timer is cleared, so that no message appears.
    const timer = setTimeout(() => {
      // This runs the effect's cleanup and then the effect again, which stops at its first check,
      // so one press gives one timer.
      setSubmitting(false);
      showThanks();
    }, SUBMIT_DELAY_MS);
    return () => clearTimeout(timer);
  }, [submitting]);

  return (
    <Screen
      header={<ScreenHeader title="评价商品" />}
      footer={
        <Button
          label={submitting ? '提交中...' : '提交评价'}
          disabled={submitting}
          onPress={() => setSubmitting(true)}
        />
      }
    >
      <Card style={styles.shop}>
        <Icon name="xdianpu" />
        <View style={styles.fill}>
          <AppText kind="title" numberOfLines={1}>
            {readText(order.shopName)}
          </AppText>
          <AppText kind="small" color="textSoft">
            订单号：{readText(order.orderId)}
          </AppText>
        </View>
      </Card>
      <AppText kind="title" accessibilityRole="header" style={styles.title}>
        评价商品
      </AppText>
      {products.map((product) => {
        // Must be read in the same way as the keys of the initial values. Otherwise the lookup
        // below finds nothing, and Rating fails when it reads the stars.
        const id = readText(product.id);
        return (
          <Rating
            key={id}
            product={product}
            form={ratings.errorProps(id).form}
            value={ratings.values[id]!}
            onChange={(rating) => ratings.change({ [id]: rating })}
          />
        );
      })}
    </Screen>
  );
}

/**
 * The type of form is taken from TextField, to which it is passed on unchanged.
 */
interface RatingProps extends Pick<TextFieldProps, 'form'> {
  product: OrderToRate['products'][number];
  value: Ratings[string];
  /**
   * Receives the complete rating, not just the part that changed, because the parent replaces the
   * whole entry.
   */
  onChange: (rating: Ratings[string]) => void;
}

/**
 * Keeps no state of its own. Each control copies the current value and replaces one half: with 5
 * stars and a comment, choosing 3 stars sends 3 stars and the same comment. Without the copy,
 * choosing stars would lose the text.
 */
function Rating({ product, form, value, onChange }: RatingProps) {
  const name = readText(product.name);
  return (
    <Card style={styles.product}>
      <View style={styles.head}>
        <Picture isProduct uri={readText(product.image)} style={styles.picture} />
        <View style={styles.fill}>
          <AppText kind="title" numberOfLines={2}>
            {name}
          </AppText>
          {readText(product.spec) !== '' && (
            <AppText kind="small" color="textSoft">
              {readText(product.spec)}
            </AppText>
          )}
        </View>
      </View>
      <View style={styles.stars}>
        <AppText strong>商品评分</AppText>
        <StarRatingInput
          value={value.stars}
          label={`${name}的评分`}
          onChange={(stars) => onChange({ ...value, stars })}
        />
      </View>
      <TextField
        multiline
        label="评价内容（选填）"
        placeholder="说说您的使用感受，帮助其他用户更好地选择..."
        maxLength={200}
        form={form}
        value={value.comment}
        onChangeText={(comment) => onChange({ ...value, comment })}
      />
    </Card>
  );
}

/**
 * The fill style gives the text the width that is left beside the icon or the picture, so that
 * long names are cut or wrapped instead of pushing out of the card.
 */
const styles = StyleSheet.create({
  shop: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  fill: { flex: 1 },
  title: { marginTop: space.xxl - space.l, marginBottom: -space.s },
  product: { gap: space.l },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  picture: { width: 64, height: 64, borderRadius: radius.m },
  stars: { gap: space.m },
});

/*
 * Shows one customer review with its rating, pictures, product, order number and the merchant's
 * reply, if there is one. The card keeps no state of its own: what it shows follows from `review`,
 * and the two buttons merely call back to the parent. A change therefore becomes visible only when
 * the parent passes in an updated review.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Picture } from '../../../components/base/Picture';
import { Touchable } from '../../../components/base/Touchable';
import { Button } from '../../../components/controls/Button';
import { StarRatingDisplay } from '../../../components/controls/StarRating';
import { Icon } from '../../../components/icons/Icon';
import { Avatar, initialLetter } from '../../../components/lists/Avatar';
import { colors, FILL_ROW, radius, space, type Color } from '../../../components/tokens';
import { presentAlert } from '../../../platform/alerts/alert';
import { formatReviewTime } from './formatReviewTime';
import type { ReviewItem } from './reviews';

interface Props {
  review: ReviewItem;
  /**
   * Called for a first reply and for changing an existing one; only the button's label differs.
   */
  onReply: () => void;
  /**
   * Called for hiding and for showing again, without an argument. The parent has to look at
   * `isHidden` to know which of the two is meant.
   */
  onHide: () => void;
}

/**
 * 4 and 5 stars give `success`, 3 gives `warning`, and 1 or 2 give `danger`.
 */
const getRatingColor = (rating: number): Color => (rating >= 4 ? 'success' : rating === 3 ? 'warning' : 'danger');

/**
 * Added to the button labels as a suffix. In a list of reviews the buttons are otherwise all
 * called the same, and a screen reader could not tell which review they belong to.
 */
const getAccessibleName = ({ customerName, productName }: ReviewItem) => `${customerName}对${productName}的评价`;

/**
 * A hidden review stays in place, only paler, and its buttons still work, since the merchant needs
 * them to show it again. The box for pictures is left out when there are none, because an empty
 * one would still add a gap to the card. The order number may be cut to one line, so a tap shows
 * it in full in an alert. The time of the reply appears only together with a reply.
 */
export const ReviewCard = ({ review, onReply, onHide }: Props) => (
  <Card style={[styles.card, review.isHidden && styles.hidden]}>
    <View style={[styles.line, styles.head]}>
      <Avatar uri={review.customerAvatar} letter={initialLetter(review.customerName)} size={40} />
      <View style={styles.customer}>
        <AppText strong numberOfLines={1}>
          {review.customerName}
        </AppText>
        <View style={styles.rating}>
          <StarRatingDisplay stars={review.rating} />
          <AppText kind="small" strong color={getRatingColor(review.rating)}>
            {review.rating}星
          </AppText>
        </View>
      </View>
      <AppText kind="caption" color="textFaint" style={styles.time}>
        {formatReviewTime(review.createdAt)}
      </AppText>
    </View>
    <AppText>{review.content}</AppText>
    {review.images && review.images.length > 0 && (
      <View style={styles.pictures}>
        {review.images.map((uri, index) => (
          // oxlint-disable-next-line react/no-array-index-key -- the same image may occur twice
          <Picture key={index} uri={uri} style={styles.picture} />
        ))}
      </View>
    )}
    <View style={styles.about}>
      <View style={styles.line}>
        <Picture isProduct uri={review.productImage} style={styles.product} />
        <AppText numberOfLines={1} style={styles.words}>
          {review.productName}
        </AppText>
      </View>
      <Touchable
        accessibilityLabel={`订单详情，${review.orderNumber}`}
        style={styles.order}
        onPress={() => presentAlert('订单详情', `订单号: ${review.orderNumber}`)}
      >
        <AppText kind="small" color="textSoft" numberOfLines={1} style={styles.words}>
          {review.orderNumber}
        </AppText>
        <Icon name="xyoujiantou" size={16} color="textFaint" />
      </Touchable>
    </View>
    {review.reply && (
      <View style={styles.reply}>
        <View style={styles.line}>
          <AppText kind="small" strong style={styles.words}>
            商家回复
          </AppText>
          {review.replyTime && (
            <AppText kind="caption" color="textFaint" style={styles.time}>
              {formatReviewTime(review.replyTime)}
            </AppText>
          )}
        </View>
        <AppText kind="small" color="textSoft">
          {review.reply}
        </AppText>
      </View>
    )}
    <View style={styles.actions}>
      <Button
        kind="outline"
        size="small"
        label={review.isHidden ? '显示' : '隐藏'}
        labelSuffix={getAccessibleName(review)}
        onPress={onHide}
      />
      <Button
        kind="outline"
        size="small"
        label={review.reply ? '修改回复' : '回复'}
        labelSuffix={getAccessibleName(review)}
        onPress={onReply}
      />
    </View>
  </Card>
);

/**
 * In the head, the time moves to a second row when name and rating would get less than about 110
 * points of width. `flexBasis` comes after the spread so that it wins over a value from
 * `FILL_ROW`. `rowGap: 0` cancels the vertical part of the `gap` in `line`, so the wrapped time
 * sits directly below. The order row is at least 44 high to be easy to tap, although its text is
 * small.
 */
const styles = StyleSheet.create({
  card: { gap: space.m },
  hidden: { opacity: 0.6 },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  head: { flexWrap: 'wrap', rowGap: 0 },
  customer: { ...FILL_ROW, flexBasis: 110 },
  words: { flex: 1 },
  rating: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  time: { fontVariant: ['tabular-nums'] },
  pictures: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  picture: { width: 80, height: 80, borderRadius: radius.s },
  about: {
    paddingTop: space.m,
    paddingHorizontal: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.background,
  },
  product: { width: 40, height: 40, borderRadius: radius.s },
  order: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: space.s },
  reply: { gap: space.xxs, paddingLeft: space.m, borderLeftWidth: 2, borderLeftColor: colors.lit },
  actions: { flexDirection: 'row', justifyContent: 'flex-end', gap: space.m },
});

/*
 * Renders the reviews as one scrolling page: filter chips, a short notice and the reviews of the
 * chosen filter. The parent holds the filter, so a tap on a chip only reports the new key, and the
 * list changes when the prop comes back. Labels, counts and lists come from REVIEW_FILTERS, where
 * the lists are ready-made, so nothing is filtered or sorted during a render.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Picture } from '../../components/base/Picture';
import { Touchable } from '../../components/base/Touchable';
import { SampleTag, Tag } from '../../components/controls/Badge';
import { Chip, ChipRow } from '../../components/controls/Chip';
import { Icon } from '../../components/icons/Icon';
import { Avatar } from '../../components/lists/Avatar';
import { PageScrollView } from '../../components/page/PageScrollView';
import { colors, radius, space } from '../../components/tokens';
import { REVIEW_FILTERS, type ReviewFilter, type StorefrontReview } from './sampleReviews';

interface Props {
  filter: ReviewFilter;
  onFilterChange: (filter: ReviewFilter) => void;
  /**
   * Replaces the page's own padding at the bottom, so that the last review can be scrolled clear
   * of what the parent draws there.
   */
  bottomPadding: number;
}

export function SampleReviews({ filter, onFilterChange, bottomPadding }: Props) {
  // The `!` relies on REVIEW_FILTERS having an entry for each ReviewFilter. A key without an entry
  // would still compile, but would throw here.
  const { reviews } = REVIEW_FILTERS.find(({ key }) => key === filter)!;
  return (
    <PageScrollView style={styles.fill} contentContainerStyle={[styles.page, { paddingBottom: bottomPadding }]}>
      <ChipRow>
        {REVIEW_FILTERS.map(({ key, label, reviews: { length } }) => (
          <Chip
            onCard
            key={key}
            label={`${label} ${length}`}
            selected={key === filter}
            onPress={() => onFilterChange(key)}
          />
        ))}
      </ChipRow>
      <View style={styles.line}>
        <Icon name="xchenggong" size={16} color="success" />
        <AppText kind="small" color="textSoft">
          鼓励真实、有帮助的评价
        </AppText>
        <SampleTag />
      </View>
      {reviews.map((review) => (
        <Review key={review.id} {...review} />
      ))}
    </PageScrollView>
  );
}

/**
 * Takes the fields of a review directly as props, since the list spreads it. Only the first photo
 * is shown: r3 has two and displays one, and r4 has none and gets no picture.
 */
function Review(review: StorefrontReview) {
  const { userName, letter, avatar, memberBadge, productRating, packagingRating, time, content, photos } = review;
  // Zero is not shown as a number: 2 gives "有用 2", but 0 gives just "有用".
  const { helpfulCount } = review;
  return (
    <View style={styles.review}>
      <Avatar uri={avatar} letter={letter} name={userName} size={40} />
      <View style={styles.words}>
        <View style={styles.line}>
          <AppText strong numberOfLines={1} style={styles.name}>
            {userName}
          </AppText>
          {memberBadge && <Tag label={memberBadge} tone="gold" />}
        </View>
        <AppText kind="small" color="textSoft">
          {`商品 ${productRating}星 😊  包装 ${packagingRating}星 😊`}
        </AppText>
        <AppText kind="small" color="textFaint">
          {time}
        </AppText>
        <AppText style={styles.content}>{content}</AppText>
        {photos[0] && <Picture uri={photos[0]} style={styles.picture} />}
        <Touchable visibleSize={32} style={styles.helpful}>
          <Icon name="xdianzan_huaban" size={16} color="textSoft" />
          <AppText kind="small" color="textSoft">
            {helpfulCount > 0 ? `有用 ${helpfulCount}` : '有用'}
          </AppText>
        </Touchable>
      </View>
    </View>
  );
}

/**
 * The name may shrink, so a long one is cut to its single line and leaves room for the badge.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  page: { gap: space.m, padding: space.l },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  review: {
    flexDirection: 'row',
    gap: space.m,
    paddingTop: space.m,
    borderTopWidth: 1,
    borderTopColor: colors.line,
  },
  words: { flex: 1 },
  name: { flexShrink: 1 },
  content: { marginTop: space.xs },
  picture: { width: 120, height: 120, marginTop: space.s, borderRadius: radius.m },
  helpful: { minHeight: 32, alignSelf: 'flex-end', flexDirection: 'row', alignItems: 'center', gap: space.xs },
});

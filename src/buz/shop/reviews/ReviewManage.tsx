/*
 * Shows the shop's reviews under a summary, a search field and rating chips, and lets the merchant
 * reply to a review or hide it. The component keeps the full list in state and derives the visible
 * part from it on each render, so filtering never removes data. Replying and hiding both go
 * through change, which swaps one review in that list. The list starts from sample data, and edits
 * live only in this component's state.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { NumberText } from '../../../components/base/NumberText';
import { Chip, ChipRow } from '../../../components/controls/Chip';
import { SearchField } from '../../../components/controls/SearchField';
import { StarRatingDisplay } from '../../../components/controls/StarRating';
import { EmptyState } from '../../../components/page/PageState';
import { PullToRefresh } from '../../../components/page/PullToRefresh';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { space } from '../../../components/tokens';
import { useResultCountAnnouncement } from '../../../hooks/useResultCountAnnouncement';
import { presentAlert } from '../../../platform/alerts/alert';
import { ReplySheet } from './ReplySheet';
import { ReviewCard } from './ReviewCard';
import { createSampleReviews, filterReviews, getReviewSummary, type ReviewItem } from './reviews';

/**
 * The keys are text because filterReviews compares them with String(review.rating): the review
 * with rating 4 matches '4'. The key 'all' is the one value that it treats as no filter, so it
 * must stay the same in both places and in the initial state.
 */
const RATINGS = [
  { key: 'all', label: '全部' },
  { key: '5', label: '5星好评' },
  { key: '4', label: '4星' },
  { key: '3', label: '3星' },
  { key: '2', label: '2星' },
  { key: '1', label: '1星差评' },
];

const OK_BUTTON = [{ text: '确定' }];

/**
 * Customer reviews of the shop's products, with sample data. Replies and hidden reviews are reset when the page is
 * closed.
 */
export function ReviewManage() {
  // The function itself is passed, not its result, so React calls it for the first render only
  // instead of building new samples each time.
  const [reviews, setReviews] = useState(createSampleReviews);
  const [rating, setRating] = useState('all');
  const [search, setSearch] = useState('');
  // The review being answered, or undefined when no reply is being written. Sending and closing
  // both set it back to undefined.
  const [reviewToAnswer, setReviewToAnswer] = useState<ReviewItem>();
  const shown = filterReviews(reviews, rating, search);
  useResultCountAnnouncement([rating, search], shown.length);

  // Works on the newest list through the updater form, so two quick changes don't overwrite each
  // other. Only the matching review becomes a new object, and an id that isn't in the list changes
  // nothing.
  const change = (id: string, changes: Partial<ReviewItem>) =>
    setReviews((old) => old.map((review) => (review.id === id ? { ...review, ...changes } : review)));

  // isHidden is the value from before the change, which is why true leads to the message that the
  // review is shown again.
  const toggleHidden = ({ id, isHidden }: ReviewItem) => {
    change(id, { isHidden: !isHidden });
    presentAlert('提示', `${isHidden ? '已显示' : '已隐藏'}评价`, OK_BUTTON);
  };
  const answer = (reply: string) => {
    // toISOString gives UTC text with a "T", unlike the local "2026-03-01 09:05:00" form of the
    // samples. Whatever displays replyTime has to parse both.
    if (reviewToAnswer) change(reviewToAnswer.id, { reply, replyTime: new Date().toISOString() });
    setReviewToAnswer(undefined);
    presentAlert('提示', '回复成功', OK_BUTTON);
  };

  return (
    <Screen header={<ScreenHeader sample title="评价管理" />} refreshControl={<PullToRefresh refreshing={false} />}>
      <ReviewSummary reviews={reviews} />
      <View style={styles.search}>
        <SearchField background="card" placeholder="搜索订单号、客户、商品" value={search} onChangeText={setSearch} />
      </View>
      <ChipRow>
        {RATINGS.map(({ key, label }) => (
          <Chip key={key} label={label} selected={key === rating} onPress={() => setRating(key)} />
        ))}
      </ChipRow>
      {shown.length === 0 && <EmptyState drawingWidth={180} title={search ? '未找到相关评价' : '暂无评价'} />}
      {shown.map((review) => (
        <ReviewCard
          key={review.id}
          review={review}
          onReply={() => setReviewToAnswer(review)}
          onHide={() => toggleHidden(review)}
        />
      ))}
      <ReplySheet review={reviewToAnswer} onSend={answer} onClose={() => setReviewToAnswer(undefined)} />
    </Screen>
  );
}

function ReviewSummary({ reviews }: { reviews: ReviewItem[] }) {
  // average is text with its decimals, so it is turned into a number for the stars and rounded
  // down. The samples add up to 20 stars in 6 reviews, about 3.3, which draws 3 stars; 4.9 would
  // draw 4.
  const { average, count, replied, countWithRating } = getReviewSummary(reviews);
  return (
    <Card style={styles.summary}>
      <View style={styles.lead}>
        <View style={styles.average}>
          <NumberText size="l">{average}</NumberText>
          <StarRatingDisplay stars={Math.floor(Number(average))} />
          <AppText kind="small" color="textSoft">
            综合评分
          </AppText>
        </View>
        <View style={styles.counts}>
          <View style={styles.totals}>
            <AppText strong>总评价: {count}</AppText>
            <AppText strong>已回复: {replied}</AppText>
          </View>
        </View>
      </View>
      <View style={styles.stars}>
        {[5, 4, 3, 2, 1].map((stars) => (
          <AppText key={stars} kind="small" color="textSoft">
            {stars}星: {countWithRating(stars)}
          </AppText>
        ))}
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  search: { flexDirection: 'row' },
  summary: { gap: space.m },
  lead: { flexDirection: 'row', alignItems: 'center', gap: space.xl },
  stars: { flexDirection: 'row', justifyContent: 'space-between' },
  average: { alignItems: 'center', gap: space.xxs },
  counts: { flex: 1, gap: space.s },
  totals: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.l, rowGap: space.xs },
});

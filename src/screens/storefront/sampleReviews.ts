/*
 * Holds sample reviews and the filters that can be applied to them. The list of each filter is
 * computed once, when the module loads, and SampleReviews just looks it up by key.
 */
import { getPlaceholderImageUrl } from '../../services/shops/placeholderImages';

export interface StorefrontReview {
  id: string;
  userName: string;
  /** Shown if the reviewer has no avatar image. */
  letter: string;
  avatar?: string;
  /** The best rating is 5. */
  productRating: number;
  packagingRating: number;
  memberBadge?: string;
  /**
   * Decides whether the review passes the "good" filter. The review card shows the two separate
   * ratings instead.
   */
  rating: number;
  /**
   * Shown as it is and sorted as text, so the year has to come first, then month and day with
   * leading zeros.
   */
  time: string;
  content: string;
  photos: string[];
  helpfulCount: number;
}

/** Shown until users can write reviews in the app. */
export const SAMPLE_REVIEWS: StorefrontReview[] = [
  {
    id: 'r1',
    userName: '早起的橘子',
    letter: '橘',
    avatar: getPlaceholderImageUrl(17),
    productRating: 5,
    packagingRating: 5,
    memberBadge: '黑金会员',
    rating: 5,
    time: '2026.02.19',
    content: '很新鲜，送到时还是凉的，包得也仔细。',
    photos: [getPlaceholderImageUrl(11)],
    helpfulCount: 2,
  },
  {
    id: 'r2',
    userName: '山里来的风',
    letter: '风',
    avatar: getPlaceholderImageUrl(18),
    productRating: 5,
    packagingRating: 5,
    memberBadge: '黄金会员',
    rating: 5,
    time: '2026.02.22',
    content: '味道和店里一样，分量足，下次还点。',
    photos: [getPlaceholderImageUrl(12)],
    helpfulCount: 0,
  },
  {
    id: 'r3',
    userName: '一碗热汤',
    letter: '汤',
    productRating: 5,
    packagingRating: 4,
    rating: 5,
    time: '2024-12-15',
    content: '比预计早到十分钟，盒子压了一点，东西没事。',
    photos: [getPlaceholderImageUrl(16), getPlaceholderImageUrl(13)],
    helpfulCount: 1,
  },
  {
    id: 'r4',
    userName: '小满',
    letter: '满',
    productRating: 4,
    packagingRating: 4,
    rating: 4,
    time: '2024-12-14',
    content: '整体不错，如果能少放一点冰就更好了。',
    photos: [],
    helpfulCount: 0,
  },
  {
    id: 'r5',
    userName: '周末在家',
    letter: '周',
    productRating: 5,
    packagingRating: 5,
    memberBadge: '黄金会员',
    rating: 5,
    time: '2024-12-13',
    content: '给爸妈买的，他们很喜欢，包装也大方。',
    photos: [getPlaceholderImageUrl(15)],
    helpfulCount: 3,
  },
];

export type ReviewFilter = 'all' | 'latest' | 'good' | 'withPhoto';

/**
 * toSorted returns a copy, so the "all" filter keeps the original order. The dates use two
 * separators, which does no harm while the years differ: the result is r2, r1, r3, r4, r5. Within
 * one year, dates must share a separator to sort correctly.
 */
const newestReviews = SAMPLE_REVIEWS.toSorted((a, b) => (a.time < b.time ? 1 : -1));

/**
 * The chips appear in this order. With the samples above, the lists have 5, 5, 5 and 4 reviews,
 * since each rating is at least 4 and only r4 has no photo.
 */
export const REVIEW_FILTERS: { key: ReviewFilter; label: string; reviews: StorefrontReview[] }[] = [
  { key: 'all', label: '全部', reviews: SAMPLE_REVIEWS },
  { key: 'latest', label: '最新', reviews: newestReviews },
  { key: 'good', label: '好评', reviews: SAMPLE_REVIEWS.filter(({ rating }) => rating >= 4) },
  { key: 'withPhoto', label: '有图', reviews: SAMPLE_REVIEWS.filter(({ photos }) => photos.length > 0) },
];

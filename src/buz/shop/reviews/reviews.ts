/*
 * Defines a review, creates the sample list, and provides the two calculations on it: the summary
 * and the filter. Both are pure functions that leave the given array unchanged, so they can run on
 * every render.
 */
import { addDays, toDay } from '../../../services/formats/calendar';
import { formatDecimals } from '../../../services/formats/money';

export interface ReviewItem {
  id: string;
  orderNumber: string;
  customerName: string;
  customerAvatar?: string;
  productName: string;
  productImage?: string;
  /** From 1 to 5 stars. */
  rating: number;
  content: string;
  images?: string[];
  /** Such as "2026-03-01 09:05:00". */
  createdAt: string;
  /**
   * A missing or empty reply counts as unanswered in getReviewSummary.
   */
  reply?: string;
  replyTime?: string;
  /** Whether customers can't see the review. */
  isHidden: boolean;
}

/**
 * Dates are relative to today so that the samples keep their ages whenever they are created. On
 * 2026-03-10, one day ago at 20:41:09 becomes "2026-03-09 20:41:09".
 */
const daysAgo = (days: number, time: string) => `${addDays(toDay(), -days)} ${time}`;

/** Sample data: the server doesn't provide reviews for merchants yet. */
export const createSampleReviews = (): ReviewItem[] => [
  {
    id: '1',
    orderNumber: 'LM202612230018',
    customerName: '田田',
    productName: '凯里红酸汤鱼（两人份）',
    rating: 5,
    content: '酸汤很正，鱼是现杀的，小朋友也爱喝汤。',
    createdAt: daysAgo(0, '00:05:00'),
    isHidden: false,
  },
  {
    id: '2',
    orderNumber: 'LM202612220107',
    customerName: '老韩',
    productName: '糟辣脆皮鱼',
    rating: 4,
    content: '味道不错，周末等位有点久。',
    createdAt: daysAgo(1, '20:41:09'),
    reply: '谢谢您的等待，周末可以提前一小时打电话留位。',
    replyTime: daysAgo(1, '21:30:00'),
    isHidden: false,
  },
  {
    id: '3',
    orderNumber: 'LM202612200064',
    customerName: '周末食客',
    productName: '酸汤牛肉套餐',
    rating: 3,
    content: '牛肉有点老，汤底还可以。',
    createdAt: daysAgo(3, '13:02:55'),
    isHidden: false,
  },
  {
    id: '4',
    orderNumber: 'LM202612170031',
    customerName: '阿凯',
    productName: '豆米小火锅',
    rating: 2,
    content: '外送到的时候已经凉了。',
    createdAt: daysAgo(6, '19:20:12'),
    reply: '非常抱歉，我们已经换了保温箱，欢迎再来试试。',
    replyTime: daysAgo(5, '10:08:00'),
    isHidden: false,
  },
  {
    id: '5',
    orderNumber: 'LM202612110092',
    customerName: '匿名用户',
    productName: '糯米饭',
    rating: 1,
    content: '加微信领优惠券。',
    createdAt: daysAgo(12, '08:15:40'),
    isHidden: true,
  },
  {
    id: '6',
    orderNumber: 'LM202612050011',
    customerName: '花溪阿婆',
    productName: '凯里红酸汤鱼（四人份）',
    rating: 5,
    content: '老味道，一家人吃得很开心。',
    createdAt: daysAgo(18, '18:36:27'),
    isHidden: false,
  },
];

/** Returns the average rating and the counts. Pass all reviews, not only those that match the search. */
export function getReviewSummary(reviews: ReviewItem[]) {
  // Starts at 0, so an empty list gives 0. The length check below then avoids 0 / 0, which would
  // be NaN, and returns '0.0' instead.
  const sum = reviews.reduce((total, { rating }) => total + rating, 0);
  return {
    average: reviews.length > 0 ? formatDecimals(sum / reviews.length, 1) : '0.0',
    count: reviews.length,
    replied: reviews.filter(({ reply }) => reply).length,
    // Matches whole ratings exactly and goes through the list again on each call. It keeps using
    // the array that was passed to getReviewSummary.
    countWithRating: (stars: number) => reviews.filter(({ rating }) => rating === stars).length,
  };
}

/** Returns the reviews that contain the search text and have this rating. The rating "all" matches any. */
export function filterReviews(reviews: ReviewItem[], rating: string, search: string): ReviewItem[] {
  // Blank input becomes an empty text, which every text includes, so no search means no
  // restriction. Since the fields are lowercased too, " LM2026 " finds order numbers that start
  // with "LM2026".
  const wanted = search.trim().toLowerCase();
  return reviews
    .filter((review) => rating === 'all' || String(review.rating) === rating)
    .filter(({ orderNumber, customerName, productName, content }) =>
      [orderNumber, customerName, productName, content].some((text) => text.toLowerCase().includes(wanted)),
    );
}

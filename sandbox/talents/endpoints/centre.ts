/*
 * Serves the pages of a talent: figures, referred users, earnings, share links and the application
 * to become one. It also listens to counter orders, so payments and refunds turn into earnings
 * without a request from the app. An application passes from a code sent by SMS to the state
 * "pending", where it waits until one of the two events at the end approves or rejects it.
 * Approval sets `is_recommender`, the flag that the centre page and new commissions depend on.
 */
import type { PromoterApplyInfo, PromoterRecord, PromoterReferral } from '../../../src/api/account/talent';
import { maskPhone } from '../../../src/services/formats/maskPhone';
import { Applications } from '../../applications/Applications';
import { Chat } from '../../chat/Chat';
import { sendNotice } from '../../chat/notices';
import { formatDate, formatDateTime, isInDateRange } from '../../core/dates';
import { requireSignIn, type LocalServer } from '../../core/LocalServer';
import { ok, okWithMessage, paginate, refuse } from '../../core/replies';
import type { User } from '../../core/users';
import { CounterOrders } from '../../payment/CounterOrders';
import { VerificationCodes } from '../../signIn/VerificationCodes';
import { TalentEarnings, type Earning } from '../TalentEarnings';

/** Adds the endpoints for applications to become a 达人 (a user who recommends shops), invited users, and earnings. */
export function addTalentCentreEndpoints(server: LocalServer): void {
  const { users } = server;
  const earnings = server.getState(TalentEarnings);
  const applications = server.getState(Applications);
  const smsCodes = server.getState(VerificationCodes);
  const chat = server.getState(Chat);
  const counterOrders = server.getState(CounterOrders);
  // Computed from `recommenderId` on each call, so a new user appears without any list to update.
  const referredBy = (talent: User) =>
    users
      .all()
      .filter(({ recommenderId }) => recommenderId === talent.profile.uuid)
      .toSorted((a, b) => Number(b.joinedAt) - Number(a.joinedAt));

  counterOrders.onPaid((order) => {
    // A customer without a recommender is looked up with an empty id. Orders earn nothing while
    // the recommender isn't a talent, and becoming one later doesn't add commission for them.
    const talent = users.findByUuid(order.customer.recommenderId ?? '');
    if (talent?.account.is_recommender) earnings.addCommission(talent, order);
  });
  // Needs no check of the talent, because an order that brought no commission is ignored there.
  counterOrders.onRefunded((order) => earnings.takeBackCommission(order));

  server.addEndpoint<'getPromoterCenterData'>(
    'GET /user/promoter/center',
    requireSignIn(({ user }) => {
      const { account, assessment, referralCode } = user;
      if (!account.is_recommender) return refuse('您还不是达人');
      const referred = referredBy(user);
      const { yesterday_earning, month_earning, total_earning } = earnings.getTotals(user);
      // The earnings are mixed on purpose of format: `monthEarnings` is text with two decimals,
      // such as "4.30", while the other two are passed on as they come from `getTotals`.
      return ok({
        inviteCode: referralCode,
        promoterType: assessment?.contractSigned ? 'certified' : 'normal',
        totalEarnings: total_earning,
        monthEarnings: month_earning.toFixed(2),
        yesterdayEarnings: yesterday_earning,
        referredUserCount: referred.length,
        referredMerchantCount: referred.filter(({ isMerchant }) => isMerchant).length,
        examPassed: assessment?.examPassed ?? false,
        examPaperUrl: null,
      });
    }),
  );

  server.addEndpoint<'getPromoterReferrals'>(
    'GET /user/promoter/referrals',
    requireSignIn(({ user, query }) => {
      const wantsMerchants = query.type === 'merchant';
      const yesterday = formatDate(new Date(Date.now() - 86_400_000));
      // Only the type "merchant" filters; with any other type the list contains everyone,
      // merchants included.
      const matching = referredBy(user).filter(({ isMerchant }) => !wantsMerchants || isMerchant);
      // The id comes from the position in the list, so it shifts when a newer user joins and must
      // not be stored as a lasting key.
      const asRow = (each: User, index: number): PromoterReferral => ({
        id: 5200 + index,
        name: each.profile.nickname,
        storeName: wantsMerchants ? applications.approvedNameOf(each, 'merchant') : undefined,
        phone: maskPhone(each.profile.phone),
        createdAt: each.joinedAt.toISOString(),
        totalEarning: earnings.sumFromUser(user, each),
        last1dayEarning: earnings.sumFromUser(user, each, yesterday),
      });
      // Rows are built before the page is cut, so the index runs through the whole list and ids
      // don't repeat between pages.
      return ok(paginate(matching.map(asRow), query));
    }),
  );

  server.addEndpoint<'getPromoterRecords'>(
    'GET /user/promoter/records',
    requireSignIn(({ user, query }) =>
      ok(
        earnings
          .findByTalent(user)
          .filter(({ at }) => isInDateRange(at, query.startDate, query.endDate))
          .map(asRecord),
      ),
    ),
  );

  server.addEndpoint<'getPromoterShareEntryLinks'>(
    'GET /user/promoter/share-entry-links',
    requireSignIn(({ query }) => {
      // Encodes path and query together, so that they form one value inside the link: "pages/a"
      // and "x=1" become "pages%2Fa%3Fx%3D1".
      const target = encodeURIComponent(`${query.path}?${query.query}`);
      return ok({
        wechatUrlLink: `https://wxaurl.example/${target}`,
        alipayScheme: `alipays://platformapi/startapp?page=${target}`,
      });
    }),
  );

  // A rejected user can apply again, since only a pending application or being a talent already
  // sets `canApply` to false.
  server.addEndpoint<'getPromoterApplyInfo'>(
    'GET /user/promoter/apply-info',
    requireSignIn(({ user }) =>
      ok<PromoterApplyInfo, object>({
        phoneMasked: user.profile.phone ? maskPhone(user.profile.phone) : null,
        canApply: !user.account.is_recommender && user.talentApplication?.status !== 'pending',
        hasApplication: user.talentApplication !== undefined,
        applicationStatus: user.talentApplication?.status ?? null,
        rejectReason: user.talentApplication?.reason ?? null,
      }),
    ),
  );

  server.addEndpoint<'sendPromoterApplyCode'>(
    'POST /user/promoter/send-apply-code',
    requireSignIn(({ user: { profile } }) => {
      // The number comes from the profile, not from the request, and `submitPromoterApply` checks
      // the code against the same number.
      smsCodes.send(profile.phone, 'promoter_apply');
      return okWithMessage('验证码已发送', { phoneMasked: maskPhone(profile.phone) });
    }),
  );

  server.addEndpoint<'submitPromoterApply'>(
    'POST /user/promoter/apply',
    requireSignIn(({ user, body }) => {
      if (user.account.is_recommender) return refuse('您已经是达人');
      if (user.talentApplication?.status === 'pending') return refuse('您已提交过申请，请等待审核');
      if (user.realName?.status !== 'success') return refuse('请先完成实名认证');
      if (!body.agreedToRules) return refuse('请先阅读并同意达人用户规则');
      // Comes last because it spends the code: a user who is refused for a missing real name or
      // agreement can use the same code again.
      if (!smsCodes.consumeIfValid(user.profile.phone, 'promoter_apply', body.code))
        return refuse('验证码错误或已过期');
      // Replaces the whole object, so the reason of an earlier rejection disappears.
      user.talentApplication = { status: 'pending' };
      return okWithMessage('申请已提交，我们将在 1-3 个工作日内完成审核');
    }),
  );

  // Returns the handler for an event. Whether a reason is given decides the outcome, and the
  // handler settles every pending application at once.
  const review = (reason?: string) => () => {
    for (const user of users.all()) {
      if (user.talentApplication?.status !== 'pending') continue;
      user.talentApplication = { status: reason ? 'rejected' : 'approved', reason };
      if (!reason) {
        user.account.is_recommender = true;
        // Keeps a code that the user already has; otherwise a number ending in 2005 gives
        // "DAREN2005".
        user.referralCode ??= `DAREN${user.profile.phone.slice(-4)}`;
      }
      sendNotice(chat, {
        from: 'vaxo_dr',
        to: user.profile.uuid,
        title: reason ? '达人申请未通过' : '恭喜成为达人',
        content: reason ?? '现在就去邀请好友吧。',
        about: { type: 'promoter_audit' },
      });
    }
  };
  server.addEvent('达人', '达人申请通过', review());
  server.addEvent('达人', '达人申请被拒绝', review('近期没有到店消费记录'));
}

/**
 * An earning with an order gets a text id such as "o7710001", one without keeps its number. An
 * amount of -3.6 becomes the text "-3.6" with the type "expense", and an amount of 0 has no `type`
 * field at all, because spreading `false` adds nothing.
 */
const asRecord = ({ id, amount, source, description, at, order, referredUser }: Earning): PromoterRecord => ({
  id: order ? `o${id}` : id,
  // The server sends some amounts as text, and others as numbers: the app must read both.
  amount: amount < 0 ? String(amount) : amount,
  ...(amount !== 0 && { type: amount < 0 ? 'expense' : 'income' }),
  source,
  description,
  // Local time of China, although the "Z" stands for UTC: the app must not convert it.
  time: `${formatDateTime(at).replace(' ', 'T')}.000Z`,
  order_no: order?.orderNo,
  shop_name: order?.shop.row.name,
  consumer_nickname: referredUser && `${referredUser.profile.nickname?.charAt(0)}**`,
  city_name: order?.shop.city.name,
  region_name: order?.shop.area.name,
  shop_address: order?.shop.row.address,
});

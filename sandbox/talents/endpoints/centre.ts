import type { PromoterApplyInfo, PromoterRecord, PromoterReferral } from '../../../src/api/account/talent';
import { maskPhone } from '../../../src/services/formats/maskPhone';
import { Applications } from '../../applications/Applications';
import { Chat } from '../../chat/Chat';
import { notify } from '../../chat/notices';
import { isWithin, localDay, localTime } from '../../core/localTime';
import type { Person } from '../../core/people';
import { signedIn, type Platform } from '../../core/Platform';
import { done, ok, page, refuse } from '../../core/replies';
import { CounterOrders } from '../../payment/CounterOrders';
import { SmsCodes } from '../../signIn/SmsCodes';
import { Earnings, type Earning } from '../Earnings';

/** Becoming a talent, inviting people, and what comes of it. */
export function talentCentre(platform: Platform): void {
  const { people } = platform;
  const earnings = platform.of(Earnings);
  const applications = platform.of(Applications);
  const smsCodes = platform.of(SmsCodes);
  const chat = platform.of(Chat);
  const counterOrders = platform.of(CounterOrders);
  const referredBy = (talent: Person) =>
    people
      .all()
      .filter(({ recommender }) => recommender === talent.profile.uuid)
      .toSorted((a, b) => Number(b.joinedAt) - Number(a.joinedAt));

  counterOrders.onPaid((order) => {
    const talent = people.withUuid(order.person.recommender ?? '');
    if (talent?.account.is_recommender) earnings.earn(talent, order);
  });
  counterOrders.onRefunded((order) => earnings.takeBack(order));

  platform.on<'getPromoterCenterData'>(
    'GET /user/promoter/center',
    signedIn(({ person }) => {
      const { account, assessment, referralCode } = person;
      if (!account.is_recommender) return refuse('您还不是达人');
      const referred = referredBy(person);
      const { yesterday_earning, month_earning, total_earning } = earnings.figuresOf(person);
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

  platform.on<'getPromoterReferrals'>(
    'GET /user/promoter/referrals',
    signedIn(({ person, query }) => {
      const wantsMerchants = query.type === 'merchant';
      const yesterday = localDay(new Date(Date.now() - 86_400_000));
      const fitting = referredBy(person).filter(({ isMerchant }) => !wantsMerchants || isMerchant);
      const asRow = (each: Person, index: number): PromoterReferral => ({
        id: 5200 + index,
        name: each.profile.nickname,
        storeName: wantsMerchants ? applications.shopNameOf(each) : undefined,
        phone: maskPhone(each.profile.phone),
        createdAt: each.joinedAt.toISOString(),
        totalEarning: earnings.sumFrom(person, each),
        last1dayEarning: earnings.sumFrom(person, each, yesterday),
      });
      return ok(page(fitting.map(asRow), query));
    }),
  );

  platform.on<'getPromoterRecords'>(
    'GET /user/promoter/records',
    signedIn(({ person, query }) =>
      ok(
        earnings
          .of(person)
          .filter(({ at }) => isWithin(at, query.startDate, query.endDate))
          .map(asRecord),
      ),
    ),
  );

  platform.on<'getPromoterShareEntryLinks'>(
    'GET /user/promoter/share-entry-links',
    signedIn(({ query }) => {
      const target = encodeURIComponent(`${query.path}?${query.query}`);
      return ok({
        wechatUrlLink: `https://wxaurl.example/${target}`,
        alipayScheme: `alipays://platformapi/startapp?page=${target}`,
      });
    }),
  );

  platform.on<'getPromoterApplyInfo'>(
    'GET /user/promoter/apply-info',
    signedIn(({ person }) =>
      ok<PromoterApplyInfo, object>({
        phoneMasked: person.profile.phone ? maskPhone(person.profile.phone) : null,
        canApply: !person.account.is_recommender && person.talentApplication?.status !== 'pending',
        hasApplication: person.talentApplication !== undefined,
        applicationStatus: person.talentApplication?.status ?? null,
        rejectReason: person.talentApplication?.reason ?? null,
      }),
    ),
  );

  platform.on<'sendPromoterApplyCode'>(
    'POST /user/promoter/send-apply-code',
    signedIn(({ person: { profile } }) => {
      smsCodes.send(profile.phone, 'promoter_apply');
      return done('验证码已发送', { phoneMasked: maskPhone(profile.phone) });
    }),
  );

  platform.on<'submitPromoterApply'>(
    'POST /user/promoter/apply',
    signedIn(({ person, body }) => {
      if (person.account.is_recommender) return refuse('您已经是达人');
      if (person.talentApplication?.status === 'pending') return refuse('您已提交过申请，请等待审核');
      if (person.realName?.status !== 'success') return refuse('请先完成实名认证');
      if (!body.agreedToRules) return refuse('请先阅读并同意达人用户规则');
      if (!smsCodes.use(person.profile.phone, 'promoter_apply', body.code)) return refuse('验证码错误或已过期');
      person.talentApplication = { status: 'pending' };
      return done('申请已提交，我们将在 1-3 个工作日内完成审核');
    }),
  );

  const review = (reason?: string) => () => {
    for (const person of people.all()) {
      if (person.talentApplication?.status !== 'pending') continue;
      person.talentApplication = { status: reason ? 'rejected' : 'approved', reason };
      if (!reason) {
        person.account.is_recommender = true;
        person.referralCode ??= `DAREN${person.profile.phone.slice(-4)}`;
      }
      notify(chat, {
        from: 'vaxo_dr',
        to: person.profile.uuid,
        title: reason ? '达人申请未通过' : '恭喜成为达人',
        content: reason ?? '现在就去邀请好友吧。',
        about: { type: 'promoter_audit' },
      });
    }
  };
  platform.event('达人', '达人申请通过', review());
  platform.event('达人', '达人申请被拒绝', review('近期没有到店消费记录'));
}

const asRecord = ({ id, amount, source, description, at, order, from }: Earning): PromoterRecord => ({
  id: order ? `o${id}` : id,
  // Decimal columns travel as text.
  amount: amount < 0 ? String(amount) : amount,
  ...(amount !== 0 && { type: amount < 0 ? 'expense' : 'income' }),
  source,
  description,
  // The clock of China, with a "Z" that doesn't belong there.
  time: `${localTime(at).replace(' ', 'T')}.000Z`,
  order_no: order?.orderNo,
  shop_name: order?.shop.row.name,
  consumer_nickname: from && `${from.profile.nickname?.charAt(0)}**`,
  city_name: order?.shop.city.name,
  region_name: order?.shop.area.name,
  shop_address: order?.shop.row.address,
});

/*
 * Puts a merchant's dividend rights and coupon figures on one page, with ways to withdraw, to the
 * withdrawal accounts and to the records behind the figures. The two sources load separately, so
 * each part has its own skeleton and needn't wait for the other, while pulling down reloads both.
 * If the account says that nobody is signed in, the signed-out state replaces both parts. The
 * loaded account goes to the coupon ticket, which hands the balance to the withdrawal and the
 * other totals to its rows.
 */
import { StyleSheet, View } from 'react-native';

import type { MerchantAccount } from '../../api/account/merchant';
import { apiService } from '../../api/ApiService';
import type { Numeric } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Touchable } from '../../components/base/Touchable';
import { Button } from '../../components/controls/Button';
import { IconButton } from '../../components/controls/IconButton';
import { TextLink } from '../../components/controls/TextLink';
import { Amount } from '../../components/figures/Amount';
import { Icon } from '../../components/icons/Icon';
import { DashedLine } from '../../components/lists/DashedLine';
import { TicketDivider } from '../../components/lists/TicketDivider';
import { LoadableContent } from '../../components/page/LoadableContent';
import { SignedOutState } from '../../components/page/PageState';
import { PullToRefresh } from '../../components/page/PullToRefresh';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { BlocksSkeleton } from '../../components/page/Skeleton';
import { colors, FILL_ROW, radius, space } from '../../components/tokens';
import { DividendRightCard, DividendRightCardSkeleton } from '../../domains/money/DividendRightCard';
import { useOneAtATime } from '../../hooks/useOneAtATime';
import { useScreenData } from '../../hooks/useScreenData';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useMerchantAccount } from '../common/useMerchantAccount';
import { useOpenWithdrawal } from '../common/useOpenWithdrawal';

/** The merchant's wallet: dividend rights, coupon balance and turnover. */
export function Wallet() {
  const navigation = useAppNavigation();
  // Null stands for both an empty and a refused answer, so whatever reads the summary has to allow
  // for null.
  const rights = useScreenData(apiService.getBuzDividendRightSummary, { whenEmpty: null, whenRefused: null });
  const account = useMerchantAccount();
  // Pulling down goes through run, whose busy flag drives the spinner.
  const { busy: refreshing, run } = useOneAtATime();
  // Waits for both reloads, so the spinner lasts as long as the slower one. The inner void drops
  // the array of results, since the callers only need to know when it is over.
  const reload = async () => void (await Promise.all([rights.reload(), account.reload()]));

  return (
    <Screen
      header={
        <ScreenHeader
          title="钱包"
          right={
            <IconButton name="bankCard" label="提现账户" onPress={() => navigation.navigate('BuzWithdrawAccount')} />
          }
        />
      }
      refreshControl={<PullToRefresh refreshing={refreshing} onRefresh={() => void run(reload)} />}
    >
      {account.isSignedOut ? (
        <SignedOutState />
      ) : (
        <>
          <View>
            <LoadableContent isPart screenData={rights} skeleton={<DividendRightCardSkeleton role="merchant" />}>
              {(summary) => (
                <DividendRightCard
                  role="merchant"
                  summary={summary}
                  onPress={() => navigation.navigate('BuzDividendRight')}
                />
              )}
            </LoadableContent>
          </View>
          <View style={styles.title}>
            <AppText kind="title" accessibilityRole="header">
              消费券
            </AppText>
            <TextLink hasArrow label="明细" onPress={() => navigation.navigate('WalletDetails')} />
          </View>
          <View>
            <LoadableContent isPart screenData={account} skeleton={<BlocksSkeleton heights={[352]} />}>
              {(loaded) => <CouponBalance account={loaded ?? {}} />}
            </LoadableContent>
          </View>
        </>
      )}
    </Screen>
  );
}

/** Drawn like a paper coupon. The balance above the dashed line can be withdrawn. */
function CouponBalance({ account }: { account: Partial<MerchantAccount> }) {
  const navigation = useAppNavigation();
  // Each field may be missing, because the page passes an empty object when the account has no
  // data. The amounts then show 0.
  const { coupon_balance: usable, flow_amount, point_balance, order_sales_total } = account;
  // The withdrawal is handed the balance as the server sent it, possibly undefined; the fallback
  // to 0 is just for display. The text is for the case that there is nothing to withdraw.
  const withdraw = useOpenWithdrawal('merchant', '当前无可提现消费券');
  return (
    <View style={styles.ticket}>
      <View style={styles.usable}>
        <View style={styles.head}>
          <AppText kind="title" style={styles.name}>
            可用消费券
          </AppText>
          <Button label="提现" style={styles.withdraw} onPress={() => withdraw(usable)} />
        </View>
        <Amount hasThousandsSeparators size="l" value={usable ?? 0} />
      </View>
      <TicketDivider color="ticketLine" />
      <View style={styles.totals}>
        <TotalRow label="消费券总营业额" value={flow_amount} />
        <DashedLine color="ticketLine" />
        <TotalRow
          label="聚合支付营业额"
          note="查看聚合支付的订单记录"
          value={point_balance}
          onPress={() => navigation.navigate('AggregatePayOrders')}
        />
        <DashedLine color="ticketLine" />
        <TotalRow label="订单销售总额" value={order_sales_total} />
      </View>
    </View>
  );
}

/**
 * The props of one line of totals on the ticket.
 */
interface TotalProps {
  label: string;
  /**
   * Smaller text below the label.
   */
  note?: string;
  /**
   * Null and undefined show as 0.
   */
  value: Numeric | null | undefined;
  /**
   * Makes the row touchable and adds an arrow at its end.
   */
  onPress?: () => void;
}

/**
 * A row with a target and one without share their content and style, so they line up on the
 * ticket. Only the element around them differs.
 */
function TotalRow({ label, note, value, onPress }: TotalProps) {
  const content = (
    <>
      <View style={styles.name}>
        <AppText>{label}</AppText>
        {note && (
          <AppText kind="small" color="textSoft">
            {note}
          </AppText>
        )}
      </View>
      <Amount hasThousandsSeparators value={value ?? 0} />
      {onPress && <Icon name="xyoujiantou" size={18} color="textSoft" />}
    </>
  );
  // A row that leads nowhere is a plain View, so it doesn't react to touch as if it did.
  if (!onPress) return <View style={styles.total}>{content}</View>;
  return (
    <Touchable pressEffect="fade" style={styles.total} onPress={onPress}>
      {content}
    </Touchable>
  );
}

/**
 * The title's negative bottom margin pulls the ticket closer to its heading. The ticket hides its
 * overflow so that nothing drawn inside sticks out of the rounded corners. A total row can wrap,
 * which is why it needs alignContent as well as alignItems: the first centres the wrapped lines
 * within the minimum height of 60, the second centres the items within a line. Without
 * alignContent, a single short line would sit at the top of the row.
 */
const styles = StyleSheet.create({
  title: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    marginTop: space.s,
    marginBottom: -space.s,
  },
  ticket: { overflow: 'hidden', borderRadius: radius.l, backgroundColor: colors.ticket },
  usable: { gap: space.s, paddingTop: space.l, paddingHorizontal: space.xl, paddingBottom: space.s },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.m },
  // If the text doesn't fit next to the amount or the button, they wrap onto the next line.
  name: { ...FILL_ROW, flexBasis: 90 },
  withdraw: { minWidth: 94 },
  totals: { paddingHorizontal: space.xl, paddingBottom: space.xs },
  total: {
    minHeight: 60,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignContent: 'center',
    alignItems: 'center',
    columnGap: space.s,
    paddingVertical: space.m,
  },
});

/*
 * Lists the members of a group buy with their payment details and marks the row of the current
 * user. The heading takes its counts from `getMemberCounts`, while the rows come straight from the
 * roster, so the two numbers need not agree. `GroupBuyMembers` decides which row is the user's
 * own, and `Member` only draws the result.
 */
import { StyleSheet, View } from 'react-native';

import type { GroupBuyParticipantRecord, GroupBuyRoster, GroupBuyRosterMember } from '../../../api/base/talentGroupBuy';
import { readNumber } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Tag } from '../../../components/controls/Badge';
import { colors, radius, space } from '../../../components/tokens';
import type { GroupBuyOrder } from '../../../services/campaigns/groupBuyOrder';
import { formatDateTimeMs, formatParticipantPaymentStatus } from '../../../services/campaigns/groupBuyTexts';
import { readPositiveId } from '../../../services/campaigns/readOrderFields';
import { formatYuan } from '../../../services/formats/money';
import { getMemberCounts } from './useGroupBuy';

interface Props {
  order: GroupBuyOrder;
  roster?: GroupBuyRoster;
  /**
   * Undefined until it has loaded, and also if the user hasn't joined.
   */
  participation?: GroupBuyParticipantRecord;
  isParticipant: boolean;
}

export function GroupBuyMembers({ order, roster, participation, isParticipant }: Props) {
  // A missing roster and an empty one both hide the whole block, heading included.
  if (!roster?.members.length) return null;
  const { needed, joined } = getMemberCounts(order, roster);
  // A participant is recognised by record id, because several members share that role. The starter
  // has no participation record and is found by the role `promoter`.
  const isOwn = ({ role, recordId }: GroupBuyRosterMember) => {
    // Without the check for undefined, a user with no participation would match each row whose id
    // can't be read, since undefined equals undefined.
    const ownId = readPositiveId(participation?.participantId);
    return isParticipant ? ownId !== undefined && ownId === readPositiveId(recordId) : role === 'promoter';
  };
  return (
    <View style={styles.part}>
      <View style={styles.line}>
        <AppText kind="title" accessibilityRole="header" style={styles.title}>
          拼团成员
        </AppText>
        <AppText kind="small" color="textSoft">
          {needed} 人成团 · 当前 {joined} 人
        </AppText>
      </View>
      {roster.members.map((member, index) => (
        <Member key={member.recordId ?? index} member={member} isOwn={isOwn(member)} />
      ))}
    </View>
  );
}

function Member({ member, isOwn }: { member: GroupBuyRosterMember; isOwn: boolean }) {
  // Null means that there is no amount to show. The comparison below is with null, so an amount of
  // 0 still appears.
  const amount = readNumber(member.payAmount);
  return (
    <View style={styles.member}>
      <View style={styles.line}>
        <AppText kind="small" color="textSoft">
          {member.tag}
        </AppText>
        <AppText strong>{member.nameMasked}</AppText>
        {isOwn && <Tag tone="lit" label="我" />}
        <AppText kind="small" style={styles.end}>
          {formatParticipantPaymentStatus(member.paymentStatus)}
          {amount !== null && ` · ${formatYuan(amount)}`}
        </AppText>
      </View>
      {member.payTxnSeqno && (
        <AppText kind="caption" color="textFaint">
          支付单号：{member.payTxnSeqno}
        </AppText>
      )}
      <AppText kind="caption" color="textFaint">
        支付时间：{formatDateTimeMs(member.paidAt)}
      </AppText>
    </View>
  );
}

/**
 * `title` and `end` grow to fill their line, which pushes the counts and the payment status to the
 * right edge.
 */
const styles = StyleSheet.create({
  part: { gap: space.m, padding: space.l, borderRadius: radius.l, backgroundColor: colors.background },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: space.s },
  title: { flexGrow: 1 },
  member: { gap: space.xxs, paddingTop: space.m, borderTopWidth: 1, borderTopColor: colors.line },
  end: { flexGrow: 1, textAlign: 'right' },
});

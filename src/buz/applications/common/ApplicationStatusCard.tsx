/*
 * Draws the summary card of a stored application from its status, its timestamps and its number.
 * `getReviewStatusDisplay` maps the status to label, tone and icon, so these three change
 * together. The reason and the review time are optional parts, while the number and the time of
 * application are always listed.
 */
import { StyleSheet, View } from 'react-native';

import type { StoredApplication } from '../../../api/account/corporateTransfer';
import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Icon } from '../../../components/icons/Icon';
import { colors, radius, space } from '../../../components/tokens';
import { formatDateTimeValue } from './dateValues';
import { Facts } from './Facts';
import { getApplicationNumber, getRejectReason, getReviewStatusDisplay } from './reviewStatus';

interface Props {
  /**
   * The card only reads this record. A change of status shows up when the parent passes a new one.
   */
  application: StoredApplication;
  /** Shown before the id if the application has no number of its own, such as "LMRAG" in "LMRAG00000012". */
  numberPrefix: string;
}

/** Shows the status of an application, and the reason if it was rejected. */
export function ApplicationStatusCard({ application, numberPrefix }: Props) {
  const { status, created_at, reviewed_at } = application;
  // The same `tone` colours the circle, through `colors`, and the status label, through AppText. A
  // tone known to only one of them would break the other.
  const { label, tone, icon } = getReviewStatusDisplay(status);
  // The reason is looked up for rejected applications only, so one left on a record with another
  // status isn't shown. If the lookup gives an empty string, the red box is left out as well.
  const reason = status === 'rejected' ? getRejectReason(application) : '';
  // `Boolean(reviewed_at)` turns a missing or empty time into a plain `false` in the list of
  // facts, so an application without a review gets no review time.
  return (
    <Card style={styles.card}>
      <AppText kind="small" color="textSoft">
        申请概览
      </AppText>
      <View style={styles.state}>
        <View style={[styles.sign, { backgroundColor: colors[tone] }]}>
          <Icon name={icon} size={24} color="onAccent" strokeWidth={2.5} />
        </View>
        <View>
          <AppText kind="small" color="textSoft">
            申请状态：
          </AppText>
          <AppText kind="display" color={tone}>
            {label}
          </AppText>
        </View>
      </View>
      {reason !== '' && (
        <View style={styles.reason}>
          <AppText kind="small" color="danger">
            拒绝原因：
          </AppText>
          <AppText selectable kind="title" color="danger">
            {reason}
          </AppText>
        </View>
      )}
      <Facts
        facts={[
          { label: '申请编号：', value: getApplicationNumber(application, numberPrefix) },
          { label: '申请时间：', value: formatDateTimeValue(created_at) },
          Boolean(reviewed_at) && { label: '审核时间：', value: formatDateTimeValue(reviewed_at) },
        ]}
      />
    </Card>
  );
}

/**
 * Serves as both width and height to keep the circle round. With the icon at 24, a rim of 10
 * remains on every side.
 */
const ICON_CIRCLE_SIZE = 44;

const styles = StyleSheet.create({
  card: { gap: space.xs, paddingBottom: space.s },
  state: { flexDirection: 'row', alignItems: 'center', gap: space.m, marginBottom: space.s },
  sign: {
    width: ICON_CIRCLE_SIZE,
    height: ICON_CIRCLE_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
  },
  reason: {
    paddingVertical: space.m,
    paddingHorizontal: space.l,
    borderRadius: radius.m,
    backgroundColor: colors.dangerSoft,
  },
});

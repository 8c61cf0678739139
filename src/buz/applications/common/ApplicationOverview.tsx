/*
 * Turns one application into a card with its status, the reason for a refusal, its number and its
 * times. The status picks label, colour and icon together through `reviewStateOf`, and other
 * helpers supply the texts. What is left to the component is which parts appear: the reason and
 * the review time are shown only when there is something to show.
 */
import { StyleSheet, View } from 'react-native';

import type { KeptApplication } from '../../../api/account/corporateTransfer';
import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Icon } from '../../../components/icons/Icon';
import { colors, radius, space } from '../../../components/tokens';
import { Facts } from './Facts';
import { momentOf } from './moments';
import { applicationNumberOf, refusalOf, reviewStateOf } from './reviewState';

interface Props {
  application: KeptApplication;
  /** Before an id that has to serve as a number. */
  letters: string;
}

/** How an application stands, and why. */
export function ApplicationOverview({ application, letters }: Props) {
  const { status, created_at, reviewed_at } = application;
  // `tone` is used both as a key of `colors`, for the circle, and as the colour name of the label,
  // so a new tone has to exist for both.
  const { label, tone, icon } = reviewStateOf(status);
  // An empty string means that there is no box for the reason. That covers every status except
  // "rejected", and also a rejected application for which `refusalOf` returns an empty text.
  const reason = status === 'rejected' ? refusalOf(application) : '';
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
          { label: '申请编号：', value: applicationNumberOf(application, letters) },
          { label: '申请时间：', value: momentOf(created_at) },
          Boolean(reviewed_at) && { label: '审核时间：', value: momentOf(reviewed_at) },
        ]}
      />
    </Card>
  );
}

/**
 * Used for width and height, so that the full radius gives a circle. The icon of 24 keeps (44 -
 * 24) / 2 = 10 on each side.
 */
const SIGN = 44;

const styles = StyleSheet.create({
  card: { gap: space.xs, paddingBottom: space.s },
  state: { flexDirection: 'row', alignItems: 'center', gap: space.m, marginBottom: space.s },
  sign: { width: SIGN, height: SIGN, alignItems: 'center', justifyContent: 'center', borderRadius: radius.full },
  reason: {
    paddingVertical: space.m,
    paddingHorizontal: space.l,
    borderRadius: radius.m,
    backgroundColor: colors.dangerSoft,
  },
});

/*
 * Draws one application as a touchable card with its kind, status, shop name, dates, reason and
 * recommender. Two tables turn the item's type and status into a text, an icon and colours, while
 * the other values come from the item itself. The card keeps no state: a press calls onOpen, and
 * the parent decides what opens.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Touchable } from '../../../components/base/Touchable';
import { Icon } from '../../../components/icons/Icon';
import type { IconName } from '../../../components/icons/iconShapes';
import { colors, FILL_ROW, radius, space, type Color } from '../../../components/tokens';
import { formatDateTimeValue } from '../common/dateValues';
import { ViewDetailsLabel } from '../common/ViewDetailsLabel';
import { NO_RECOMMENDER, type ApplicationRecordItem, type Kind } from './applicationItems';

/**
 * `color` and `background` are names of colour tokens, not colour values. Icon and AppText take
 * the name as it is, but a style needs the value, so the backgrounds are looked up in `colors`
 * first.
 */
interface Badge {
  text: string;
  icon: IconName;
  color: Color;
  background: Color;
}

/**
 * The Record over Kind makes the compiler ask for an entry when a kind is added. The lookup by
 * `item.type` therefore has no fallback, unlike the one by status.
 */
const KIND_BADGES: Record<Kind, Badge> = {
  merchant: { text: '商家申请', icon: 'xdianpu', color: 'taskViolet', background: 'violetSoft' },
  agent: { text: '代理商申请', icon: 'xdailishang', color: 'taskBlue', background: 'infoSoft' },
};

/**
 * The keys are plain strings, so the compiler doesn't report a status that has no entry here. Such
 * a status falls back to UNKNOWN_STATUS and reads 未知 instead of breaking the card.
 */
const STATUS_BADGES: Record<string, Badge> = {
  reviewing: { text: '审核中', icon: 'past', color: 'warning', background: 'warningSoft' },
  approved: { text: '已通过', icon: 'check', color: 'success', background: 'successSoft' },
  rejected: { text: '已拒绝', icon: 'xguanbi', color: 'danger', background: 'dangerSoft' },
};
const UNKNOWN_STATUS: Badge = { text: '未知', icon: 'xbangzhuzhongxin', color: 'textSoft', background: 'sunken' };

/** One application in the list, with its type, status and the reason for a rejection. */
export function ApplicationCard({ item, onOpen }: { item: ApplicationRecordItem; onOpen: () => void }) {
  const kind = KIND_BADGES[item.type];
  const state = STATUS_BADGES[item.status] ?? UNKNOWN_STATUS;
  const { recommenderDisplay } = item;
  // This matters only inside the recommender box, which is drawn when there is a
  // `recommenderDisplay`. The NO_RECOMMENDER text appears there in faint colours, any other text
  // with the success icon.
  const isRecommended = recommenderDisplay !== NO_RECOMMENDER;
  // The filter drops an empty shop name from the spoken label, so that no double comma remains: a
  // merchant application under review without a name reads 商家申请，审核中，查看详情. Boolean() around
  // `reviewDate` keeps an empty value from being rendered itself, because React Native accepts
  // text only inside a text component.
  return (
    <Touchable
      accessibilityLabel={[kind.text, item.shopName, state.text, '查看详情'].filter(Boolean).join('，')}
      pressEffect="shrink"
      style={styles.card}
      onPress={onOpen}
    >
      <View style={styles.head}>
        <View style={[styles.kind, { backgroundColor: colors[kind.background] }]}>
          <Icon name={kind.icon} size={24} color={kind.color} strokeWidth={2} />
        </View>
        <View style={FILL_ROW}>
          <AppText kind="title">{kind.text}</AppText>
          {item.applicationNumber !== '' && (
            <AppText kind="small" color="textSoft">
              {item.applicationNumber}
            </AppText>
          )}
        </View>
        <View style={[styles.state, { backgroundColor: colors[state.background] }]}>
          <Icon name={state.icon} size={16} color={state.color} strokeWidth={2.5} />
          <AppText kind="small" strong color={state.color}>
            {state.text}
          </AppText>
        </View>
      </View>
      {item.shopName !== '' && <AppText kind="heading">{item.shopName}</AppText>}
      <View>
        <Time label="申请时间" at={item.applyDate} />
        {Boolean(item.reviewDate) && <Time label="审核时间" at={item.reviewDate} />}
      </View>
      {item.reason !== '' && (
        <View style={[styles.box, styles.reason]}>
          <Icon name="xjinggao" size={20} color="danger" />
          <AppText color="danger" style={styles.fill}>
            {item.reason}
          </AppText>
        </View>
      )}
      {recommenderDisplay && (
        <View style={styles.box}>
          <AppText kind="small" color="textSoft">
            申请资料：
          </AppText>
          <Icon name="xchenggong" size={18} color={isRecommended ? 'success' : 'textFaint'} />
          <AppText kind="small" color={isRecommended ? 'text' : 'textFaint'} numberOfLines={1} style={styles.fill}>
            推荐人：{recommenderDisplay}
          </AppText>
        </View>
      )}
      <ViewDetailsLabel style={styles.open} />
    </Touchable>
  );
}

/**
 * The date is nested in the label's text, so both wrap as one line of text beside the icon. `at`
 * is unknown because the raw value goes straight to formatDateTimeValue.
 */
const Time = ({ label, at }: { label: string; at: unknown }) => (
  <View style={styles.time}>
    <Icon name="xrili" size={16} color="textSoft" />
    <AppText kind="small" color="textSoft" style={styles.fill}>
      {label}: <AppText kind="small">{formatDateTimeValue(at)}</AppText>
    </AppText>
  </View>
);

/**
 * Used for both width and height: together with the full radius, equal sides make the background a
 * circle.
 */
const ICON_CIRCLE_SIZE = 48;

/**
 * In the reason box, `reason` must come after `box` in the style array, because the later style
 * wins: it replaces the centred alignment and the background. `fill` gives a text the width that
 * the icon leaves, so long text wraps or is cut there. The automatic left margin of `state` pushes
 * the status to the right edge, even after it has moved to a row of its own.
 */
const styles = StyleSheet.create({
  card: { gap: space.m, padding: space.l, borderRadius: radius.l, backgroundColor: colors.card },
  fill: { flex: 1 },
  // The status moves below the number if there isn't enough space next to it.
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start', gap: space.m },
  kind: {
    width: ICON_CIRCLE_SIZE,
    height: ICON_CIRCLE_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
  },
  state: {
    marginLeft: 'auto',
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    paddingVertical: 2,
    paddingHorizontal: space.s,
    borderRadius: radius.full,
  },
  time: { flexDirection: 'row', alignItems: 'center', gap: space.s, minHeight: 24 },
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    paddingVertical: space.m,
    paddingHorizontal: space.l,
    borderRadius: radius.m,
    backgroundColor: colors.background,
  },
  reason: { alignItems: 'flex-start', backgroundColor: colors.dangerSoft },
  open: { paddingTop: space.m, borderTopWidth: 1, borderTopColor: colors.line },
});

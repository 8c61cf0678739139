/*
 * Leads the user from a carrier to a tracking number and a confirmed parcel. One draft holds all
 * input, and the step isn't stored but follows from what the draft contains: no company, no number
 * source or a number still awaited, and otherwise the confirmation. An automatic number arrives
 * through a timer, a manual one through the text field. The parent opens the sheet by passing an
 * order and must take it away to close it, which also clears the draft.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Spinner } from '../../../components/base/Spinner';
import { Touchable } from '../../../components/base/Touchable';
import { Button, ButtonRow } from '../../../components/controls/Button';
import { TextField } from '../../../components/controls/TextField';
import { Icon } from '../../../components/icons/Icon';
import type { IconName } from '../../../components/icons/iconShapes';
import { IconWithCircle, type PastelColor } from '../../../components/icons/IconWithCircle';
import { CancelButton } from '../../../components/layers/CloseButtons';
import { Sheet } from '../../../components/layers/Sheet';
import { ListRow } from '../../../components/lists/ListRow';
import { colors, radius, space } from '../../../components/tokens';
import { presentAlert } from '../../../platform/alerts/alert';
import { formatYuan } from '../../../services/formats/money';
import type { FactoryOrder } from '../../../services/navigation/routeRecords';
import { LOGISTICS_COMPANIES } from './orders';

/**
 * Required removes the "undefined" from both fields, so the parent can count on a company and a
 * number.
 */
type ShipmentInfo = Required<Pick<FactoryOrder, 'logisticsCompany' | 'logisticsNumber'>>;

interface Props {
  /** The order to ship. The sheet is open as long as this is set. */
  order?: FactoryOrder;
  onClose: () => void;
  /**
   * Called after the user confirms the success message. The sheet doesn't close itself here, so
   * the parent has to see to it.
   */
  onShipped: (parcel: ShipmentInfo) => void;
}

interface Draft {
  /**
   * Undefined until a carrier is chosen, which keeps the sheet at the first step.
   */
  company?: (typeof LOGISTICS_COMPANIES)[number];
  /** Whether the carrier assigns the tracking number, or the user types it. */
  numberSource?: 'auto' | 'manual';
  /**
   * Kept as typed, with any spaces around it. With the source "auto", an empty text means that the
   * number is still awaited.
   */
  number: string;
}

/**
 * A shared constant because the reset compares by reference. With a fresh object each time, the
 * comparison would never match and a closed sheet would render again without end.
 */
const EMPTY_DRAFT: Draft = { number: '' };
/** Simulated time until the carrier assigns a tracking number. */
const CARRIER_RESPONSE_MS = 2000;

/**
 * Ships an order in three steps: choose the carrier, get a tracking number, and confirm. Nothing is sent to the server
 * yet.
 */
export function SampleShippingSheet({ order, onClose, onShipped }: Props) {
  const [draft, setDraft] = useState(EMPTY_DRAFT);
  const { company, numberSource, number } = draft;
  // Reset the form when the sheet closes, so that the next order starts with an empty one.
  if (!order && draft !== EMPTY_DRAFT) setDraft(EMPTY_DRAFT);

  // Limited to "auto", because a manual number also starts empty and its text field must appear at
  // once.
  const isWaitingForNumber = numberSource === 'auto' && number === '';
  // Closing the sheet empties the draft, which ends the waiting and runs the cleanup. So a number
  // for the previous carrier can't arrive in the next order's form.
  useEffect(() => {
    if (!isWaitingForNumber || !company) return undefined;
    // Adds the number to the latest draft, not to the one from when the timer started. With the
    // code "EMS" and the clock at 1766543210123, it is "EMS1766543210123".
    const receiveNumber = () => setDraft((old) => ({ ...old, number: `${company.code}${Date.now()}` }));
    const timer = setTimeout(receiveNumber, CARRIER_RESPONSE_MS);
    return () => clearTimeout(timer);
  }, [isWaitingForNumber, company]);

  const handleConfirmShip = () => {
    // Trimmed before the check, so a number made of spaces alone is refused and " SF2026122301 "
    // is passed on as "SF2026122301".
    const logisticsNumber = number.trim();
    if (!company || !logisticsNumber) return presentAlert('提示', '请输入物流单号');
    // Runs when the button of the message is pressed, not when the message appears. Otherwise the
    // parent would close the sheet or leave the page while the message is still up.
    const finish = () => onShipped({ logisticsCompany: company.name, logisticsNumber });
    presentAlert('提示', '发货成功', [{ text: '确定', onPress: finish }]);
  };

  // First step, and also what a closed sheet holds after the reset. All steps return a Sheet in
  // the same place, so React keeps one instance and changes its content.
  if (!company) {
    return (
      <Sheet unpadded visible={order !== undefined} title="选择物流公司" onClose={onClose}>
        <AppText color="textSoft" style={styles.lead}>
          请选择物流公司
        </AppText>
        {LOGISTICS_COMPANIES.map((each) => (
          <View key={each.id} style={styles.line}>
            <ListRow icon="xdaishouhuo" label={each.name} onPress={() => setDraft({ company: each, number: '' })} />
          </View>
        ))}
      </Sheet>
    );
  }
  // Second step, which stays up while the number is awaited. Both options are disabled during that
  // time, so the source can't change under the running timer.
  if (!numberSource || isWaitingForNumber) {
    // Keeps the company and the still empty number. "auto" therefore starts the waiting, while
    // "manual" leads straight to the last step.
    const chooseNumberSource = (chosen: Draft['numberSource']) => setDraft({ ...draft, numberSource: chosen });
    return (
      <Sheet visible={order !== undefined} title="选择下单方式" onClose={onClose}>
        <AppText color="textSoft">已选择：{company.name}，请选择下单方式</AppText>
        <TrackingNumberOption
          icon="flash"
          circleColor="butter"
          title="自动下单"
          note="对接第三方快递API，自动生成物流单号"
          disabled={isWaitingForNumber}
          onPress={() => chooseNumberSource('auto')}
        />
        <TrackingNumberOption
          icon="keyboard"
          circleColor="sky"
          title="手动输入单号"
          note="手动输入已生成的物流单号"
          disabled={isWaitingForNumber}
          onPress={() => chooseNumberSource('manual')}
        />
        {isWaitingForNumber && (
          <View accessibilityLiveRegion="polite" style={styles.waiting}>
            <Spinner />
            <AppText color="textSoft">正在自动下单，请稍候...</AppText>
          </View>
        )}
      </Sheet>
    );
  }
  // Last step. The order is checked again inside because the render that resets the draft still
  // runs to its end with the old values, at a time when the order is already undefined. The text
  // field can be edited only for a manual number.
  return (
    <Sheet
      visible={order !== undefined}
      title="订单信息确认"
      onClose={onClose}
      footer={
        <ButtonRow>
          <CancelButton />
          <Button label="确认发货" onPress={handleConfirmShip} />
        </ButtonRow>
      }
    >
      {order && (
        <>
          <FactGroup
            title="订单信息"
            facts={[
              ['订单编号', order.orderNumber],
              ['订单金额', formatYuan(order.totalAmount)],
            ]}
          />
          <FactGroup
            title="收货地址"
            facts={[
              ['收货人', order.customerName],
              ['联系电话', order.customerPhone],
              ['收货地址', order.address],
            ]}
          />
        </>
      )}
      <FactGroup
        title="物流信息"
        facts={[
          ['物流公司', company.name],
          ['下单方式', numberSource === 'auto' ? '自动下单' : '手动输入'],
        ]}
      />
      <TextField
        form={undefined}
        label="物流单号"
        placeholder="请输入物流单号"
        autoFocus={numberSource === 'manual'}
        autoCapitalize="none"
        autoCorrect={false}
        disabled={numberSource === 'auto'}
        value={number}
        onChangeText={(typed) => setDraft({ ...draft, number: typed })}
      />
    </Sheet>
  );
}

interface OptionProps {
  icon: IconName;
  circleColor: PastelColor;
  title: string;
  note: string;
  disabled: boolean;
  onPress: () => void;
}

/**
 * The title doubles as the accessibility label, so the option is announced by it and not by the
 * note.
 */
const TrackingNumberOption = ({ icon, circleColor, title, note, disabled, onPress }: OptionProps) => (
  <Touchable accessibilityLabel={title} disabled={disabled} pressEffect="sunken" style={styles.way} onPress={onPress}>
    <IconWithCircle name={icon} circleColor={circleColor} />
    <View style={styles.words}>
      <AppText kind="title">{title}</AppText>
      <AppText kind="small" color="textSoft">
        {note}
      </AppText>
    </View>
    <Icon name="xyoujiantou" size={18} color="textFaint" />
  </Touchable>
);

interface GroupProps {
  title: string;
  /**
   * The labels serve as React keys, so they must differ within a group.
   */
  facts: [label: string, value: string][];
}

const FactGroup = ({ title, facts }: GroupProps) => (
  <View style={styles.group}>
    <AppText strong accessibilityRole="header">
      {title}
    </AppText>
    {facts.map(([label, value]) => (
      <View key={label} style={styles.fact}>
        <AppText color="textSoft">{label}</AppText>
        <AppText style={styles.value}>{value}</AppText>
      </View>
    ))}
  </View>
);

/**
 * The "value" style takes the rest of the row, so a long address wraps there instead of pushing
 * its label aside.
 */
const styles = StyleSheet.create({
  lead: { paddingHorizontal: space.xl, paddingBottom: space.m },
  line: { borderTopWidth: 1, borderTopColor: colors.line },
  way: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.l,
    padding: space.l,
    borderRadius: radius.l,
    backgroundColor: colors.background,
  },
  words: { flex: 1 },
  waiting: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: space.s },
  group: { gap: space.s, padding: space.l, borderRadius: radius.l, backgroundColor: colors.background },
  fact: { flexDirection: 'row', gap: space.l },
  value: { flex: 1, textAlign: 'right' },
});

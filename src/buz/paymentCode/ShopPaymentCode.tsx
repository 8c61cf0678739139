/*
 * Shows the shop's payment code with actions to set an amount, configure announcements and save
 * the code as an image. The account result feeds the payment link, and that link drives both the
 * visible panel and a hidden poster, which is the view that gets saved. The amount arrives as a
 * route parameter and is handed to both. The signed-out state replaces the page's content, while
 * the poster and the settings sheet are rendered outside that choice.
 */
import { useRef } from 'react';
import { StyleSheet, View, type ViewInstance } from 'react-native';

import { trimmed } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { Touchable } from '../../components/base/Touchable';
import { Button } from '../../components/controls/Button';
import { HiddenPoster } from '../../components/figures/HiddenPoster';
import { Icon } from '../../components/icons/Icon';
import type { IconName } from '../../components/icons/iconShapes';
import { ListRow, Section } from '../../components/lists/ListRow';
import { SignedOutState } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { FILL_ROW, space } from '../../components/tokens';
import { useOneAtATime } from '../../hooks/useOneAtATime';
import { useUserScopedState } from '../../hooks/useUserScopedState';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useParams } from '../../services/navigation/useParams';
import { savePosterToAlbum } from '../../services/sharing/savePosterToAlbum';
import { DarkCard } from '../common/DarkCard';
import { useMerchantAccount } from '../common/useMerchantAccount';
import { BroadcastSettingsSheet } from './broadcast/BroadcastSettingsSheet';
import { CouponPaymentSwitch } from './CouponPaymentSwitch';
import { PaymentCodePanel } from './PaymentCodePanel';
import { PaymentCodePoster, POSTER_WIDTH } from './PaymentCodePoster';
import { addAmountToLink } from './paymentLink';
import { ShopNameAndNumber } from './ShopNameAndNumber';
import { usePaymentLink } from './usePaymentLink';

const SAVE_TEXTS = {
  savedText: '收款码图片已保存到相册',
  blockedText: '当前已被系统永久拒绝，请到系统设置中开启“照片和视频/相册”权限',
};

/** The payment code that customers scan at the counter. */
export function ShopPaymentCode() {
  const navigation = useAppNavigation();
  // An amount of 86 adds amount=86 to the poster's link. A blank one leaves the link as it is.
  const amount = trimmed(useParams('ShopPaymentCode').qrAmount);
  // One result is shared by the link, the shop's name, the poster and the coupon switch, so that
  // they all describe the same account.
  const account = useMerchantAccount();
  const code = usePaymentLink(account);
  // Stays null while there is no link, because the poster is rendered only with one. The save
  // action is disabled in that state too.
  const poster = useRef<ViewInstance>(null);
  // Its busy flag disables the save action and changes the label while an image is being saved.
  const saving = useOneAtATime();
  // If the session ends, the sheet opens again after the same user has signed in.
  const [isSettingBroadcast, setSettingBroadcast] = useUserScopedState(false);
  // The ref is read when the action runs, not during rendering, so this passes on the poster that
  // is mounted at that moment.
  const save = () => saving.run(() => savePosterToAlbum(poster.current, SAVE_TEXTS));

  // The poster is mounted as soon as there is a link, because saving needs a view that already
  // exists. The sheet stays mounted as well and is only switched by its visible prop, so the state
  // that it holds, such as the chosen tab, outlasts closing it.
  return (
    <>
      {code.link && (
        <HiddenPoster ref={poster} width={POSTER_WIDTH}>
          <PaymentCodePoster account={account} code={addAmountToLink(code.link, amount)} />
        </HiddenPoster>
      )}
      <Screen header={<ScreenHeader title="收钱" />}>
        {account.isSignedOut ? (
          <SignedOutState />
        ) : (
          <View style={styles.page}>
            <DarkCard style={styles.code}>
              <ShopNameAndNumber onInk account={account} />
              <PaymentCodePanel paymentLink={code} amount={amount} />
              <View style={styles.actions}>
                <CodeAction
                  icon="yuan"
                  label="设置金额"
                  onPress={() => navigation.navigate('QRReceive', { fromShopPaymentCode: true })}
                />
                <CodeAction icon="speaker" label="语音播报设置" onPress={() => setSettingBroadcast(() => true)} />
                <CodeAction
                  icon="download"
                  label={saving.busy ? '保存中...' : '保存图片'}
                  disabled={saving.busy || !code.link}
                  onPress={() => void save()}
                />
              </View>
            </DarkCard>
            <Section>
              <ListRow
                label="收款记录"
                icon="xtuikuanshouhou"
                onPress={() => navigation.navigate('ShopOfflineOrders')}
              />
            </Section>
            <Card style={styles.plates}>
              <View style={styles.words}>
                <AppText kind="title">购买实体收款码牌</AppText>
                <AppText kind="small" color="textSoft">
                  实时收款播报 · 接单信息实时播放
                </AppText>
              </View>
              <Button
                label="购买收款码"
                kind="outline"
                size="medium"
                style={styles.buy}
                onPress={() => navigation.navigate('TerminalMall')}
              />
            </Card>
            <CouponPaymentSwitch account={account} />
          </View>
        )}
      </Screen>
      <BroadcastSettingsSheet visible={isSettingBroadcast} onClose={() => setSettingBroadcast(() => false)} />
    </>
  );
}

interface ActionProps {
  icon: IconName;
  label: string;
  /**
   * When omitted, the action can be pressed and has full opacity.
   */
  disabled?: boolean;
  onPress: () => void;
}

/**
 * The label serves as visible text and as accessibility label, so a change such as the one to the
 * busy text of the save action reaches screen readers as well.
 */
const CodeAction = ({ icon, label, disabled, onPress }: ActionProps) => (
  <Touchable
    accessibilityLabel={label}
    disabled={disabled}
    style={[styles.action, disabled && styles.idle]}
    onPress={onPress}
  >
    <Icon name={icon} size={28} color="onInk" />
    <AppText kind="small" color="onInk" center>
      {label}
    </AppText>
  </Touchable>
);

/**
 * Each action has flex 1, so the three share the row equally. The negative margin widens that row
 * by space.xs on both sides, into the card's padding. In the plates card, wrapping lets the button
 * move below the words when the row is too narrow.
 */
const styles = StyleSheet.create({
  page: { gap: space.m },
  code: { paddingHorizontal: space.l, paddingBottom: 0 },
  actions: { flexDirection: 'row', marginHorizontal: -space.xs },
  action: { flex: 1, minHeight: 84, alignItems: 'center', justifyContent: 'center', gap: 6 },
  idle: { opacity: 0.5 },
  plates: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.m },
  words: FILL_ROW,
  buy: { paddingHorizontal: 14 },
});

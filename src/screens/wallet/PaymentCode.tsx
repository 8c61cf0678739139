/*
 * Draws a sample payment screen with a balance, a code and usage tips. The selected `kind` decides
 * whether the same digits appear as a QR code or as a barcode, and which instruction stands below.
 * All values are constants, so the screen makes no request, and the refresh button only plays an
 * animation.
 */
import { useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { IconButton } from '../../components/controls/IconButton';
import { SegmentedControl } from '../../components/controls/SegmentedControl';
import { Amount } from '../../components/figures/Amount';
import { Barcode } from '../../components/figures/Barcode';
import { QrCode } from '../../components/figures/QrCode';
import { BulletList } from '../../components/lists/BulletList';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { space } from '../../components/tokens';
import { useScreenSize } from '../../hooks/useScreenSize';
import { hasNativeDriver } from '../../platform/view/nativeDriver';

/** Sample values, because merchants can't scan these codes yet. */
const SAMPLE_CODE = '28461937502846193750';
const SAMPLE_BALANCE = 128.5;

/**
 * `as const` keeps the keys as literal types. The type of `kind` comes from them, so a new entry
 * here widens it, but the code and the text below treat everything except 'qr' as a barcode.
 */
const KINDS = [
  { key: 'qr', label: '二维码' },
  { key: 'bars', label: '条形码' },
] as const;

/** Shows what paying with a code on the user's phone will look like. Nothing in the app opens this screen yet. */
export function PaymentCode() {
  // The QR code takes 60% of this width: 390 gives 234, which still fits the minimum height of 240
  // in `styles.code`.
  const { phoneWidth } = useScreenSize();
  const [kind, setKind] = useState<(typeof KINDS)[number]['key']>('qr');
  // Created once in the state initializer. A new value in each render would lose the running
  // animation.
  const [opacity] = useState(() => new Animated.Value(1));
  // Fades the code to 0.3 and back to 1 in 400 ms altogether. The code itself stays the same. A
  // second press takes over from the running fade and also ends at 1, so the code can't stay dim.
  const blink = () => {
    const fadeTo = (toValue: number) =>
      Animated.timing(opacity, { toValue, duration: 200, useNativeDriver: hasNativeDriver });
    Animated.sequence([fadeTo(0.3), fadeTo(1)]).start();
  };
  return (
    <Screen
      header={
        <ScreenHeader
          sample
          title="付款码"
          right={<IconButton name="xsaoyisao" label="刷新付款码" onPress={blink} />}
        />
      }
    >
      <View style={styles.balance}>
        <AppText color="textSoft">可用消费券</AppText>
        <Amount size="l" value={SAMPLE_BALANCE} />
      </View>
      <Card style={styles.card}>
        <Animated.View style={[styles.code, { opacity }]}>
          {kind === 'qr' ? (
            <QrCode text={SAMPLE_CODE} label="付款二维码" size={Math.round(phoneWidth * 0.6)} />
          ) : (
            <Barcode digits={SAMPLE_CODE} label="付款条形码" />
          )}
        </Animated.View>
        <AppText kind="small" color="textSoft">
          {kind === 'qr' ? '请向商家出示二维码' : '请向商家出示条形码'}
        </AppText>
      </Card>
      <SegmentedControl options={KINDS} selectedKey={kind} onSelect={setKind} />
      <BulletList
        title="使用提示"
        lines={['付款码每分钟自动更新', '请勿截图或分享付款码给他人', '使用消费券付款时，优先扣除消费券']}
      />
    </Screen>
  );
}

/**
 * The minimum height keeps the card from shrinking when a lower code is selected. Without
 * horizontal padding, the code can use the full width of the card.
 */
const styles = StyleSheet.create({
  balance: { alignItems: 'center', gap: space.xs },
  card: { alignItems: 'center', gap: space.l, paddingHorizontal: 0 },
  code: { minHeight: 240, alignItems: 'center', justifyContent: 'center' },
});

import { useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AppText } from '../../components/base/AppText';
import { Touchable } from '../../components/base/Touchable';
import { Button } from '../../components/controls/Button';
import { TextLink } from '../../components/controls/TextLink';
import type { GlyphName } from '../../components/icons/glyphs';
import { Icon } from '../../components/icons/Icon';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { colors, radius, space, type Color } from '../../components/tokens';
import { CodeCamera, useCameraPermission } from '../../platform/codeScanner';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useInFront } from '../../services/navigation/useInFront';
import { useParams } from '../../services/navigation/useParams';
import { ScanFrame } from './scan/ScanFrame';
import { useScanner } from './scan/useScanner';

export function ScanCode() {
  const params = useParams('ScanCode');
  const navigation = useAppNavigation();
  const inFront = useInFront();
  const permission = useCameraPermission();
  const { busy, onCodeScanned, handlePickImage } = useScanner(params ?? {});
  const [missing, setMissing] = useState(false);
  const [torch, setTorch] = useState(false);
  const looking = permission.granted === true && !missing && inFront && !busy;

  return (
    <View style={styles.screen}>
      {looking && <CodeCamera torch={torch} onRead={onCodeScanned} onUnavailable={() => setMissing(true)} />}
      <ScreenHeader
        clear
        color="onDark"
        title="扫一扫"
        right={
          <TextLink
            label="我的二维码"
            color="onDark"
            style={styles.mine}
            onPress={() => navigation.navigate('MyQRCode')}
          />
        }
      />
      <View style={styles.middle}>
        {permission.granted === false ? (
          <NoPermission onAsk={permission.ask} />
        ) : missing ? (
          <AppText color="onDark">无法访问相机</AppText>
        ) : (
          <>
            <ScanFrame looking={looking} />
            <AppText kind="small" color="onDark" style={styles.hint}>
              将二维码/条形码放入框内，即可自动扫描
            </AppText>
          </>
        )}
      </View>
      <BottomBar>
        <RoundButton icon="xtupian" label="相册" disabled={busy} onPress={handlePickImage} />
        {permission.granted && !missing && (
          <RoundButton
            icon={torch ? 'xshoudiantong_kai' : 'xshoudiantong_guan'}
            color={torch ? 'star' : undefined}
            label="手电筒"
            onPress={() => setTorch(!torch)}
          />
        )}
      </BottomBar>
      {busy && <Working />}
    </View>
  );
}

function NoPermission({ onAsk }: { onAsk: () => void }) {
  return (
    <>
      <Icon name="xsaoyisao" size={64} color="onDark" strokeWidth={1.25} />
      <AppText color="onDark">需要相机权限才能使用扫一扫</AppText>
      <Button label="授予权限" size="medium" onPress={onAsk} />
    </>
  );
}

function Working() {
  return (
    <View style={[StyleSheet.absoluteFill, styles.working]}>
      <ActivityIndicator color={colors.onDark} />
      <AppText color="onDark">识别中...</AppText>
    </View>
  );
}

function BottomBar({ children }: { children: React.ReactNode }) {
  const { bottom } = useSafeAreaInsets();
  return <View style={[styles.bottom, { paddingBottom: bottom + space.xxl }]}>{children}</View>;
}

interface RoundButtonProps {
  icon: GlyphName;
  color?: Color;
  label: string;
  disabled?: boolean;
  onPress: () => void;
}

function RoundButton({ icon, color, label, disabled, onPress }: RoundButtonProps) {
  return (
    <Touchable accessibilityLabel={label} disabled={disabled} style={styles.button} onPress={onPress}>
      <View style={[styles.disc, color && styles.lit]}>
        <Icon name={icon} size={24} color={color ?? 'onDark'} />
      </View>
      <AppText kind="small" color={color ?? 'onDark'}>
        {label}
      </AppText>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, overflow: 'hidden', backgroundColor: colors.darkroom },
  mine: { paddingHorizontal: space.m },
  middle: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: space.xl },
  hint: { position: 'absolute', bottom: space.l },
  bottom: { flexDirection: 'row', justifyContent: 'space-evenly', paddingTop: space.l },
  button: { alignItems: 'center', gap: space.s, minWidth: 64 },
  disc: {
    width: 56,
    height: 56,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    backgroundColor: colors.onDarkFaint,
  },
  lit: { backgroundColor: colors.onDarkLit },
  working: { alignItems: 'center', justifyContent: 'center', gap: space.m, backgroundColor: colors.cameraCover },
});

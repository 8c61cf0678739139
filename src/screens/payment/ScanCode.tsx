/*
 * Shows a full-screen camera that reads codes, with a photo picker as the second way in. Camera
 * reads and picked images both go to useScannedCodeHandler, whose busy flag stops the scanner and
 * brings up an overlay while a code is handled. The screen combines that flag with the camera
 * permission, the availability of the camera and its own visibility to decide whether the scanner
 * is mounted. The middle of the screen then shows the scan frame, a request for permission or a
 * notice that the camera can't be used.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AppText } from '../../components/base/AppText';
import { Spinner } from '../../components/base/Spinner';
import { Touchable } from '../../components/base/Touchable';
import { Button } from '../../components/controls/Button';
import { HeaderLink } from '../../components/controls/TextLink';
import { LanternIcon } from '../../components/drawings/Lantern';
import { Icon } from '../../components/icons/Icon';
import type { IconName } from '../../components/icons/iconShapes';
import { LightStatusBar } from '../../components/page/LightStatusBar';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { colors, radius, space, type Color } from '../../components/tokens';
import { useScreenSize } from '../../hooks/useScreenSize';
import { onForeground } from '../../platform/device/foreground';
import { CodeScanner, useRequestCameraPermission } from '../../platform/media/codeScanner';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';
import { ScanFrame } from './scan/ScanFrame';
import { useScannedCodeHandler } from './scan/useScannedCodeHandler';

/**
 * The scanner comes first among the children, so that everything else is drawn over it. The middle
 * layer covers the whole screen and comes after the header, so it needs "box-none" to let touches
 * through to the header link.
 */
export function ScanCode() {
  const navigation = useAppNavigation();
  const isScreenVisible = useIsScreenVisible();
  const permission = useRequestCameraPermission();
  const { busy, onCameraStarted, onCodeScanned, handlePickImage } = useScannedCodeHandler();
  // Set when the scanner reports that it is unavailable, which also unmounts it. The scanner
  // therefore can't clear the flag itself; the effect below does.
  const [isCameraMissing, setIsCameraMissing] = useState(false);
  // The camera may be missing only because another app was using it, so try again when the user returns.
  useEffect(() => onForeground(() => setIsCameraMissing(false)), []);
  // Kept here and not in the scanner, so the choice survives when the scanner is unmounted, for
  // example while a code is being handled.
  const [torch, setTorch] = useState(false);
  // A height of 639 counts as short, 640 doesn't.
  const isShort = useScreenSize().height < MIN_REGULAR_HEIGHT;
  // All four conditions must hold, or the scanner is unmounted and not just paused. If granted is
  // neither true nor false, the scan frame appears without a camera, and the user isn't shown the
  // permission request.
  const isScanning = permission.granted === true && !isCameraMissing && isScreenVisible && !busy;

  return (
    <View style={styles.screen}>
      <LightStatusBar />
      {isScanning && (
        <CodeScanner
          torch={torch}
          onStart={onCameraStarted}
          onRead={onCodeScanned}
          onUnavailable={() => setIsCameraMissing(true)}
        />
      )}
      <ScreenHeader
        transparent
        color="onDark"
        title="扫一扫"
        right={<HeaderLink color="onDark" label="我的二维码" onPress={() => navigation.navigate('MyQRCode')} />}
      />
      <View pointerEvents="box-none" style={[StyleSheet.absoluteFill, styles.middle, isShort && styles.higher]}>
        {permission.granted === false ? (
          <NoPermission onAsk={permission.request} />
        ) : isCameraMissing ? (
          <NoCamera onPick={handlePickImage} busy={busy} />
        ) : (
          <View>
            <ScanFrame isScanning={isScanning} />
            <View style={styles.hint}>
              <AppText color="onDark" center>
                将二维码/条形码放入框内，即可自动扫描
              </AppText>
            </View>
          </View>
        )}
      </View>
      <BottomBar>
        {!isCameraMissing && <RoundButton icon="xtupian" label="相册" disabled={busy} onPress={handlePickImage} />}
        {permission.granted && !isCameraMissing && (
          <RoundButton
            icon={torch ? 'xshoudiantong_kai' : 'xshoudiantong_guan'}
            color={torch ? 'star' : undefined}
            label="手电筒"
            onPress={() => setTorch(!torch)}
          />
        )}
      </BottomBar>
      {busy && <RecognizingOverlay />}
    </View>
  );
}

/**
 * Replaces the scan frame when the camera can't be used. It offers the photo picker itself, which
 * is why the bottom bar drops its own album button in this state. It returns a fragment so that
 * the middle layer centers and spaces the parts.
 */
const NoCamera = ({ onPick, busy }: { onPick: () => void; busy: boolean }) => (
  <>
    <LanternIcon size={96} lit={false} mood="puzzled" />
    <AppText kind="title" color="onDark" center>
      无法访问相机
    </AppText>
    <Button kind="outline" icon="xtupian" label="相册" disabled={busy} style={styles.grant} onPress={onPick} />
  </>
);

/**
 * Appears only when permission was denied. The album button stays in the bottom bar meanwhile,
 * because picking an image doesn't depend on the camera permission here.
 */
function NoPermission({ onAsk }: { onAsk: () => void }) {
  return (
    <>
      <View style={styles.sign}>
        <Icon name="xsaoyisao" size={56} color="onDark" strokeWidth={1.5} />
      </View>
      <AppText kind="title" color="onDark" center>
        需要相机权限才能使用扫一扫
      </AppText>
      <Button label="授予权限" style={styles.grant} onPress={onAsk} />
    </>
  );
}

/**
 * Rendered last, so it lies over the header and the buttons as well. The scanner is already
 * unmounted by then, as the same busy flag controls both.
 */
function RecognizingOverlay() {
  return (
    <View style={[StyleSheet.absoluteFill, styles.working]}>
      <Spinner size={40} color="scanning" />
      <AppText kind="title" color="onDark">
        识别中...
      </AppText>
    </View>
  );
}

/**
 * Adds the safe area to the normal padding: with an inset of 34, the buttons sit 34 higher than on
 * a device without one.
 */
function BottomBar({ children }: { children: React.ReactNode }) {
  const { bottom } = useSafeAreaInsets();
  return <View style={[styles.bottom, { paddingBottom: bottom + space.xxxl }]}>{children}</View>;
}

interface RoundButtonProps {
  icon: IconName;
  /**
   * Marks the button as switched on: it tints the icon and the label and brightens the disc.
   * Without it, both are "onDark" on a faint disc.
   */
  color?: Color;
  label: string;
  disabled?: boolean;
  onPress: () => void;
}

function RoundButton({ icon, color, label, disabled, onPress }: RoundButtonProps) {
  return (
    <Touchable accessibilityLabel={label} disabled={disabled} style={styles.button} onPress={onPress}>
      <View style={[styles.disc, color && styles.lit]}>
        <Icon name={icon} size={28} color={color ?? 'onDark'} />
      </View>
      <AppText kind="small" color={color ?? 'onDark'}>
        {label}
      </AppText>
    </Touchable>
  );
}

/** On screens that are less high than this, the scan frame and its hint don't fit in the middle, so they move up. */
const MIN_REGULAR_HEIGHT = 640;

/**
 * The padding in "higher" shrinks the area in which the content is centered, so 104 at the bottom
 * raises it by 52. Two round buttons with their gap take 88 + 72 + 88 = 248 in width, which leaves
 * room on narrow phones.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, justifyContent: 'space-between', overflow: 'hidden', backgroundColor: colors.darkroom },
  middle: { alignItems: 'center', justifyContent: 'center', gap: space.xl },
  higher: { paddingBottom: 104 },
  // The hint has an absolute position, so that it doesn't push the scan frame out of the middle of the screen.
  hint: { position: 'absolute', top: '100%', left: -space.xxxl, right: -space.xxxl, paddingTop: space.xl },
  sign: {
    width: 112,
    height: 112,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    backgroundColor: colors.onDarkFaint,
  },
  grant: { minWidth: 200 },
  bottom: { flexDirection: 'row', justifyContent: 'center', gap: 72 },
  button: { alignItems: 'center', gap: space.s, width: 88 },
  disc: {
    width: 60,
    height: 60,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    backgroundColor: colors.onDarkFaint,
  },
  lit: { backgroundColor: colors.onDarkLit },
  working: { alignItems: 'center', justifyContent: 'center', gap: space.l, backgroundColor: colors.cameraBusyOverlay },
});

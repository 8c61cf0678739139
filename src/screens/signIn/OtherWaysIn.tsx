/*
 * Offers WeChat and Apple sign-in as a row of round icons with captions. A press runs the parent's
 * `signIn` with a function that gets a credential from the other app and exchanges it through the
 * API. `Way` only draws a button and reports the press.
 */
import { StyleSheet, View } from 'react-native';

import { apiService } from '../../api/ApiService';
import { AppText } from '../../components/base/AppText';
import { Touchable } from '../../components/base/Touchable';
import type { GlyphName } from '../../components/icons/glyphs';
import { Icon } from '../../components/icons/Icon';
import { colors, radius, space, type Color } from '../../components/tokens';
import { offersAppleSignIn } from '../../platform/appleSignIn';
import { log } from '../../platform/log';
import { getDeviceInfo } from '../../services/device/deviceIdentity';
import { askAppleForCredential } from '../../services/signIn/askAppleForCredential';
import { askWechatForCode } from '../../services/wechat/askWechatForCode';
import type { useSignIn } from './useSignIn';

/**
 * The type of `signIn` is derived from the hook, so a change to its signature shows up here as a
 * type error.
 */
interface Props {
  signIn: ReturnType<typeof useSignIn>['signIn'];
  disabled: boolean;
}

/** Through the account of another app. */
export function OtherWaysIn({ signIn, disabled }: Props) {
  // The steps depend on each other: the code from WeChat comes first, then the device info, and
  // the request needs both.
  const handleWechatLogin = () =>
    signIn('wechat', async () => {
      const code = await askWechatForCode();
      // No code means no request. The function returns undefined, so `signIn` gets no response to
      // work with.
      if (!code) return undefined;
      const deviceInfo = await getDeviceInfo();
      log.info('[微信 APP 登录] oauthCode 已获取');
      log.info('[微信 APP 登录] deviceInfo:', deviceInfo.deviceType, deviceInfo.deviceId, deviceInfo.deviceName);
      return apiService.wechatAppLogin({ code, deviceInfo });
    });

  // Follows the same path as WeChat, but the credential may have several fields, which are spread
  // into the request next to the device info.
  const handleAppleLogin = () =>
    signIn('apple', async () => {
      const credential = await askAppleForCredential();
      // `&&` passes a missing credential straight through, so neither the device info nor the API
      // is touched in that case.
      return credential && apiService.appleLogin({ ...credential, deviceInfo: await getDeviceInfo() });
    });

  // The WeChat button is shown without a condition, while the Apple button depends on
  // `offersAppleSignIn`. The row is centered, so a single button sits in the middle.
  return (
    <View style={styles.area}>
      <View style={styles.heading}>
        <View style={styles.line} />
        <AppText kind="small" color="textFaint">
          其他登录方式
        </AppText>
        <View style={styles.line} />
      </View>
      <View style={styles.ways}>
        <Way label="微信登录" icon="xweixin" color="wechat" disabled={disabled} onPress={handleWechatLogin} />
        {offersAppleSignIn && (
          <Way label="苹果登录" icon="xpingguo" color="text" disabled={disabled} onPress={handleAppleLogin} />
        )}
      </View>
    </View>
  );
}

interface WayProps {
  label: string;
  icon: GlyphName;
  color: Color;
  disabled: boolean;
  onPress: () => void;
}

/**
 * The caption lies inside the touchable, so a press on the text counts as well as one on the icon.
 * The same text serves as the accessibility label, because the icon alone says nothing to a screen
 * reader.
 */
const Way = ({ label, icon, color, disabled, onPress }: WayProps) => (
  <Touchable accessibilityLabel={label} disabled={disabled} style={styles.way} onPress={onPress}>
    <View style={styles.sign}>
      <Icon name={icon} size={26} color={color} />
    </View>
    <AppText kind="caption" color="textSoft">
      {label}
    </AppText>
  </Touchable>
);

/**
 * `sign` is a square of 52 with full rounding, which makes a circle. The icon of 26 is centered in
 * it and leaves about 13 on each side, including the border.
 */
const styles = StyleSheet.create({
  area: { gap: space.l, paddingTop: space.l },
  heading: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  line: { flex: 1, height: StyleSheet.hairlineWidth, backgroundColor: colors.line },
  ways: { flexDirection: 'row', justifyContent: 'center', gap: space.xxxl },
  way: { alignItems: 'center', gap: space.s },
  sign: {
    width: 52,
    height: 52,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    borderWidth: 1,
    borderColor: colors.line,
  },
});

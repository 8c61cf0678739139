/*
 * Signs in with the account of WeChat or Apple. Each handler first gets a credential from the
 * other app, then adds the device info and calls the API, all inside the parent's `signIn`. The
 * parent also decides through `disabled` when the buttons are blocked.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { apiService } from '../../api/ApiService';
import { AppText } from '../../components/base/AppText';
import { Button } from '../../components/controls/Button';
import { colors, space } from '../../components/tokens';
import { log } from '../../platform/log';
import { offersAppleSignIn } from '../../platform/otherApps/appleSignIn';
import { canSuggestInstallingWechat } from '../../platform/otherApps/wechat';
import { getDeviceInfo } from '../../services/device/deviceIdentity';
import { requestAppleCredential } from '../../services/signIn/requestAppleCredential';
import { requestWechatAuthCode } from '../../services/wechat/requestWechatAuthCode';
import { WeChatSdk } from '../../services/wechat/WeChatSdk';
import type { useSignIn } from './useSignIn';

interface Props {
  signIn: ReturnType<typeof useSignIn>['signIn'];
  disabled: boolean;
}

/**
 * Buttons to sign in by WeChat or Apple. The Apple button only appears where the app offers this method. On iOS, the
 * WeChat button only appears if WeChat is installed.
 */
export function OtherSignInMethods({ signIn, disabled }: Props) {
  // If installing WeChat can be suggested, the button is there from the first render. Otherwise it
  // starts hidden and appears only after the SDK has reported that WeChat is installed, so users
  // without WeChat don't see it flash up.
  const [offersWechat, setOffersWechat] = useState(canSuggestInstallingWechat);
  useEffect(() => {
    if (!canSuggestInstallingWechat) void WeChatSdk.isWXInstalled().then(setOffersWechat);
  }, []);

  // `origin` comes from `signIn` and is passed on to the step that opens WeChat.
  const handleWechatLogin = () =>
    signIn('wechat', async (origin) => {
      const code = await requestWechatAuthCode(origin);
      // Without a code there is nothing to send, so the attempt ends with undefined instead of a
      // response, and the device info isn't read.
      if (!code) return undefined;
      const deviceInfo = await getDeviceInfo();
      log.info('[微信 APP 登录] oauthCode 已获取');
      log.info('[微信 APP 登录] deviceInfo:', deviceInfo.deviceType, deviceInfo.deviceId, deviceInfo.deviceName);
      return apiService.wechatAppLogin({ code, deviceInfo });
    });

  const handleAppleLogin = () =>
    signIn('apple', async (origin) => {
      const credential = await requestAppleCredential(origin);
      // A missing credential is returned as it is and the API isn't called. The device info is
      // read only once a credential exists.
      return credential && apiService.appleLogin({ ...credential, deviceInfo: await getDeviceInfo() });
    });

  return (
    <View style={styles.area}>
      <View style={styles.heading}>
        <View style={styles.line} />
        <AppText kind="small" color="textFaint">
          其他登录方式
        </AppText>
        <View style={styles.line} />
      </View>
      {offersWechat && (
        <Button
          label="微信登录"
          kind="outline"
          icon="xweixin"
          iconColor="wechat"
          disabled={disabled}
          onPress={handleWechatLogin}
        />
      )}
      {offersAppleSignIn && (
        <Button label="苹果登录" kind="outline" icon="xpingguo" disabled={disabled} onPress={handleAppleLogin} />
      )}
    </View>
  );
}

/**
 * The automatic top margin takes up the free height above this block and pushes it towards the
 * bottom of a taller column.
 */
const styles = StyleSheet.create({
  area: { gap: space.m, marginTop: 'auto', paddingTop: space.l },
  heading: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  line: { flex: 1, height: StyleSheet.hairlineWidth, backgroundColor: colors.line },
});

/*
 * Shows a static page that sends future shop owners to an external website, because the
 * application itself isn't made in the app. The footer button is the only action: it opens the
 * registration address and reports a failure in a dialog. The page loads nothing and keeps no
 * state.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { Button } from '../../components/controls/Button';
import { Illustration } from '../../components/drawings/Illustration';
import { IconWithCircle } from '../../components/icons/IconWithCircle';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { space } from '../../components/tokens';
import { MERCHANT_REGISTRATION_URL } from '../../config/settings';
import { createDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert } from '../../platform/alerts/dialogs';
import { openLink } from '../../platform/otherApps/links';

/**
 * `as const` keeps the icon names as literal types, so a misspelt name can be caught when it is
 * passed to the icon. The titles are also the keys of the rendered list, so they must differ.
 */
const POINTS = [
  { icon: 'edit', title: '在线申请', text: '在Brennix商城完成商家注册申请' },
  { icon: 'past', title: '快速审核', text: '提交申请后1-3个工作日内完成审核' },
  { icon: 'xkefu', title: '专业服务', text: '享受Brennix商城提供的专业商家服务' },
] as const;

/**
 * The button discards the returned promise, so nothing waits for this function. The user must
 * learn of a failure from here.
 */
async function handleJumpToUnionMall(): Promise<void> {
  // Created before the await, so that the origin belongs to the moment of the tap and not to
  // whatever is on screen when `openLink` finishes.
  const origin = { ...createDialogOrigin(), actionName: '商家入驻' };
  // Only a falsy result leads to the dialog. After a successful opening, the page stays as it was.
  if (!(await openLink(MERCHANT_REGISTRATION_URL))) showAlert(origin, '提示', '无法打开链接，请检查网络连接或联系客服');
}

/** Explains how to open a shop, and links to the website where users can apply. */
export const Merchant = () => (
  <Screen
    header={<ScreenHeader title="商家入驻" fallbackRoute="MainTabs" />}
    footer={
      <View style={styles.footer}>
        <Button label="前往Brennix商城申请" icon="xshangcheng" onPress={() => void handleJumpToUnionMall()} />
        <AppText kind="small" color="textSoft" center>
          点击按钮将跳转到Brennix商城进行商家注册申请
        </AppText>
      </View>
    }
  >
    <Card style={styles.card}>
      <Illustration name="street" width={200} />
      <AppText kind="heading" center accessibilityRole="header">
        商家入驻申请
      </AppText>
      <AppText color="textSoft" center>
        为了提供更好的服务，商家入驻申请已迁移至Brennix商城
      </AppText>
      <AppText color="textSoft" center>
        请前往Brennix商城完成商家注册申请
      </AppText>
    </Card>
    <View style={styles.points}>
      <AppText kind="title" accessibilityRole="header">
        申请说明
      </AppText>
      {POINTS.map(({ icon, title, text }) => (
        <View key={title} style={styles.point}>
          <IconWithCircle name={icon} size={28} />
          <View style={styles.fill}>
            <AppText strong>{title}</AppText>
            <AppText kind="small" color="textSoft">
              {text}
            </AppText>
          </View>
        </View>
      ))}
    </View>
  </Screen>
);

/**
 * `fill` lets the text of a point take the width beside its icon and wrap there.
 */
const styles = StyleSheet.create({
  card: { alignItems: 'center', gap: space.s, paddingVertical: space.xl },
  points: { gap: space.l, paddingTop: space.s },
  point: { flexDirection: 'row', alignItems: 'center', gap: space.l },
  fill: { flex: 1 },
  footer: { gap: space.s },
});

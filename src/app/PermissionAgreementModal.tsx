/*
 * Asks the user to accept the agreement in a dialog that can't be dismissed in any other way than
 * by its parent. The checkbox enables the button that calls onAgree, while the other button calls
 * onDisagree at any time. The scroll position only controls the fade at the lower edge of the text
 * and has no influence on the buttons. The texts come from SECTIONS, which passes through
 * AgreementSection to BulletItem.
 */
import { useState } from 'react';
import { Modal, ScrollView, StyleSheet, View } from 'react-native';

import { AppText } from '../components/base/AppText';
import { CornerDecoration } from '../components/base/CornerDecoration';
import { Gradient } from '../components/base/Gradient';
import { Logo } from '../components/base/Logo';
import { Button } from '../components/controls/Button';
import { Checkbox } from '../components/controls/Checkbox';
import { TextLink } from '../components/controls/TextLink';
import { colors, radius, shadow, space } from '../components/tokens';
import { SITE_URL } from '../config/settings';
import { useScreenSize } from '../hooks/useScreenSize';
import { openLink } from '../platform/otherApps/links';

interface Props {
  /**
   * The parent decides this alone: neither button hides the dialog by itself.
   */
  visible: boolean;
  /**
   * Can be called only while the checkbox is ticked, because the button is disabled otherwise.
   */
  onAgree: () => void;
  onDisagree: () => void;
}

/** Shown at the first start. The app opens only after the user has accepted the agreement. */
export function PermissionAgreementModal({ visible, onAgree, onDisagree }: Props) {
  // This state belongs to the component and not to the content of the Modal, so a tick survives
  // when visible turns false and true again. Only unmounting resets it.
  const [agreed, setAgreed] = useState(false);
  // The end counts as reached once less than space.l remains below the visible part. That is the
  // bottom padding of the text, so the fade disappears when the last line is in view, and returns
  // when the user scrolls up.
  const [isScrolledToEnd, setScrolledToEnd] = useState(false);
  // The card takes 92% of this height, but at most 700: a height of 600 gives 552, and 800 gives
  // 700 instead of 736. It needs a definite height, since the body fills what the other parts
  // leave over.
  const { height } = useScreenSize();

  // The links to the two documents stand beside the Checkbox and not inside it, so that opening a
  // document doesn't change the tick.
  return (
    <Modal
      transparent
      statusBarTranslucent
      visible={visible}
      animationType="fade"
      aria-label="欢迎使用Lumora"
      onRequestClose={stayOpen}
    >
      <View style={styles.scrim}>
        <View accessibilityViewIsModal style={[styles.card, { height: Math.min(height * 0.92, 700) }]}>
          <Gradient name="gate" style={styles.head}>
            <CornerDecoration size={180} opacity={0.4} overflow={{ right: 44, top: 34 }} />
            <Logo size={60} />
            <View style={styles.welcome}>
              <AppText kind="heading" accessibilityRole="header">
                欢迎使用Lumora
              </AppText>
              <AppText color="textSoft">请仔细阅读以下内容</AppText>
            </View>
          </Gradient>
          <View style={styles.body}>
            <ScrollView
              contentContainerStyle={styles.sections}
              scrollEventThrottle={32}
              onScroll={({ nativeEvent: { contentOffset, contentSize, layoutMeasurement } }) =>
                setScrolledToEnd(contentOffset.y + layoutMeasurement.height > contentSize.height - space.l)
              }
            >
              {SECTIONS.map((section) => (
                <AgreementSection key={section.title} {...section} />
              ))}
            </ScrollView>
            {!isScrolledToEnd && <Gradient name="more" pointerEvents="none" style={styles.more} />}
          </View>
          <View style={styles.agreement}>
            <Checkbox checked={agreed} color="info" onChange={setAgreed} label="我已阅读并同意">
              <AppText kind="small">我已阅读并同意</AppText>
            </Checkbox>
            <TextLink label="《用户协议》" onPress={() => void openLink(`${SITE_URL}/rules.html`)} />
            <AppText kind="small">和</AppText>
            <TextLink label="《隐私政策》" onPress={() => void openLink(`${SITE_URL}/privacy.html`)} />
          </View>
          <View style={styles.buttons}>
            <Button
              label="不同意"
              kind="outline"
              size="medium"
              style={[styles.button, styles.refuse]}
              onPress={onDisagree}
            />
            <Button
              label="同意并继续"
              kind={agreed ? 'primary' : 'ink'}
              size="medium"
              disabled={!agreed}
              style={[styles.button, agreed && styles.agree]}
              onPress={onAgree}
            />
          </View>
        </View>
      </View>
    </Modal>
  );
}

/**
 * Android's back button calls onRequestClose. Doing nothing here keeps the dialog open until the
 * user presses one of its buttons.
 */
const stayOpen = () => {};

/**
 * The props are derived from SECTIONS, so a change to its shape shows up here as a type error.
 * Each item's text is also its React key and must be unique within its section.
 */
function AgreementSection({ title, introduction, items }: (typeof SECTIONS)[number]) {
  return (
    <View style={styles.section}>
      <AppText kind="title" accessibilityRole="header">
        {title}
      </AppText>
      <AppText isLongText color="textSoft">
        {introduction}
      </AppText>
      {items.map((item) => (
        <BulletItem key={item} text={item} />
      ))}
    </View>
  );
}

/** Shows the text before the colon in bold, such as 相机权限 (camera permission). */
function BulletItem({ text }: { text: string }) {
  // Only the full-width colon splits the text. "相机权限：用于扫描二维码" gives 相机权限 and 用于扫描二维码, and the
  // colon is put back in bold. Without a colon, explanation is undefined and the whole text
  // appears in normal weight. An item may contain one such colon at most, as a third part would
  // not be shown.
  const [term = '', explanation] = text.split('：');
  return (
    <View style={styles.item}>
      <AppText strong color="accentText">
        •
      </AppText>
      <AppText isLongText style={styles.words}>
        {explanation ? <AppText strong>{term}：</AppText> : term}
        {explanation}
      </AppText>
    </View>
  );
}

/**
 * The titles serve as React keys, so no two sections may share one.
 */
const SECTIONS = [
  {
    title: '权限说明',
    introduction: '为了向您提供更好的服务体验，我们需要获取以下权限：',
    items: [
      '网络权限：用于连接服务器，获取商品信息、订单数据等',
      '存储权限：用于缓存图片和数据，提升使用体验',
      '位置权限：用于提供基于位置的本地服务推荐',
      '相机权限：用于扫描二维码、上传商品图片等',
      '通知权限：用于接收订单状态、消息提醒等',
    ],
  },
  {
    title: '隐私保护',
    introduction: '我们非常重视您的隐私保护。我们承诺：',
    items: [
      '严格遵守相关法律法规，保护您的个人信息安全',
      '仅在必要范围内收集和使用您的个人信息',
      '不会向第三方出售或泄露您的个人信息',
      '您有权随时查看、修改或删除您的个人信息',
    ],
  },
];

/**
 * The body's flex gives the ScrollView a limited height, without which it would grow instead of
 * scrolling. The fade lies over the lowest 56 points of the body and lets touches through to the
 * text.
 */
const styles = StyleSheet.create({
  scrim: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: colors.scrim },
  card: {
    width: '90%',
    maxWidth: 500,
    overflow: 'hidden',
    borderRadius: radius.xl,
    backgroundColor: colors.card,
    ...shadow.float,
  },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.l,
    overflow: 'hidden',
    paddingTop: space.xl,
    paddingHorizontal: space.l,
    paddingBottom: space.l,
  },
  welcome: { flex: 1 },
  body: { flex: 1 },
  more: { position: 'absolute', left: 0, right: 0, bottom: 0, height: 56 },
  sections: { gap: space.xl, padding: space.l },
  section: { gap: 6 },
  item: { flexDirection: 'row', gap: 6 },
  words: { flex: 1 },
  agreement: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    flexWrap: 'wrap',
    alignContent: 'center',
    minHeight: 52,
    paddingHorizontal: space.m,
    borderTopWidth: 1,
    borderTopColor: colors.line,
  },
  buttons: {
    flexDirection: 'row',
    gap: space.m,
    paddingTop: space.xs,
    paddingHorizontal: space.l,
    paddingBottom: space.l,
  },
  button: { flex: 1, minHeight: 48 },
  refuse: { borderColor: colors.transparent },
  agree: { backgroundColor: colors.info },
});

import { useState } from 'react';
import { Modal, ScrollView, StyleSheet, View } from 'react-native';

import { AppText } from '../components/base/AppText';
import { Button } from '../components/controls/Button';
import { Checkbox } from '../components/controls/Checkbox';
import { TextLink } from '../components/controls/TextLink';
import { colors, radius, shadow, space } from '../components/tokens';
import { SITE_URL } from '../config/settings';
import { useScreenSize } from '../hooks/useScreenSize';
import { openLink } from '../platform/links';

interface Props {
  visible: boolean;
  onAgree: () => void;
  onDisagree: () => void;
}

/** The gate of the first start. Nothing but agreeing opens it. */
export function PermissionAgreementModal({ visible, onAgree, onDisagree }: Props) {
  const [agreed, setAgreed] = useState(false);
  const { height } = useScreenSize();

  return (
    <Modal transparent statusBarTranslucent visible={visible} animationType="fade" onRequestClose={stayOpen}>
      <View style={styles.scrim}>
        <View accessibilityViewIsModal style={[styles.card, { height: Math.min(height * 0.92, 700) }]}>
          <View style={styles.head}>
            <AppText kind="heading" center accessibilityRole="header">
              欢迎使用Lumora
            </AppText>
            <AppText kind="small" color="textSoft" center>
              请仔细阅读以下内容
            </AppText>
          </View>
          <ScrollView style={styles.body} contentContainerStyle={styles.sections}>
            {SECTIONS.map((section) => (
              <Explained key={section.title} {...section} />
            ))}
          </ScrollView>
          <View style={styles.agreement}>
            <Checkbox checked={agreed} onChange={setAgreed} label="我已阅读并同意">
              <AppText kind="small">我已阅读并同意</AppText>
            </Checkbox>
            <TextLink label="《用户协议》" color="info" onPress={() => void openLink(`${SITE_URL}/rules.html`)} />
            <AppText kind="small">和</AppText>
            <TextLink label="《隐私政策》" color="info" onPress={() => void openLink(`${SITE_URL}/privacy.html`)} />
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

const stayOpen = () => {};

function Explained({ title, introduction, items }: (typeof SECTIONS)[number]) {
  return (
    <View style={styles.section}>
      <AppText kind="title" accessibilityRole="header">
        {title}
      </AppText>
      <AppText color="textSoft">{introduction}</AppText>
      {items.map((item) => (
        <AppText key={item} color="textSoft">
          • {item}
        </AppText>
      ))}
    </View>
  );
}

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

const styles = StyleSheet.create({
  scrim: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: colors.scrim },
  card: { width: '90%', maxWidth: 500, borderRadius: radius.xl, backgroundColor: colors.card, ...shadow.float },
  head: { gap: space.xs, paddingTop: space.xxl, paddingBottom: space.l, paddingHorizontal: space.xl },
  body: { flex: 1 },
  sections: { gap: space.xl, paddingHorizontal: space.xl, paddingBottom: space.l },
  section: { gap: 6 },
  agreement: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    paddingVertical: space.m,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colors.line,
  },
  buttons: { flexDirection: 'row', gap: space.m, paddingHorizontal: space.xl, paddingBottom: space.xl },
  button: { flex: 1, minHeight: 48 },
  refuse: { backgroundColor: colors.sunken, borderColor: colors.sunken },
  agree: { backgroundColor: colors.info },
});

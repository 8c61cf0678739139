import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Button } from '../../../components/controls/Button';
import { TextLink } from '../../../components/controls/TextLink';
import { Dialog } from '../../../components/layers/Dialog';
import { colors, radius, space } from '../../../components/tokens';

/** The letter by which a legal representative lets somebody apply for the company. */
export function AuthorizationLetterSample() {
  const [visible, setVisible] = useState(false);
  const close = () => setVisible(false);
  return (
    <>
      <TextLink arrow label="授权书范本" onPress={() => setVisible(true)} />
      <Dialog visible={visible} title="授权书范本" onClose={close}>
        <View style={styles.paper}>
          <AppText kind="title" center>
            授 权 书
          </AppText>
          <AppText selectable>
            授权方（法人）：__________ 身份证号：__________ 兹授权 __________ 身份证号：__________
            代表本人办理代理商入驻相关事宜。
          </AppText>
          <AppText kind="small" color="textSoft">
            （授权方盖章）
          </AppText>
        </View>
        <Button kind="ink" size="medium" label="我知道了" onPress={close} />
      </Dialog>
    </>
  );
}

const styles = StyleSheet.create({
  paper: { gap: space.l, padding: space.l, borderRadius: radius.m, backgroundColor: colors.background },
});

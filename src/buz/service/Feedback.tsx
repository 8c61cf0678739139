/*
 * Draws a form for a type, a text and optional contact details, whose values are held by a single
 * `useForm`. The text fields are bound to it with `field`, while the radio buttons read
 * `values.type` and call `change`. The submit button depends on the length of the text, but
 * pressing it only asks whether to go to the `Service` page, and the values aren't passed on. The
 * tile for adding pictures just shows an alert.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Touchable } from '../../components/base/Touchable';
import { Button } from '../../components/controls/Button';
import { RadioIndicator } from '../../components/controls/Checkbox';
import { FieldLabel } from '../../components/controls/FieldLabel';
import { TextField } from '../../components/controls/TextField';
import { Icon } from '../../components/icons/Icon';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { colors, radius, space } from '../../components/tokens';
import { useForm } from '../../hooks/useForm';
import { presentAlert } from '../../platform/alerts/alert';
import { createDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showConfirm } from '../../platform/alerts/dialogs';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';

/** The colour marks the selected type. */
const TYPES = [
  { key: 'problem', label: '问题反馈', color: 'taskRed' },
  { key: 'suggestion', label: '功能建议', color: 'taskBlue' },
  { key: 'complaint', label: '投诉建议', color: 'taskAmber' },
  { key: 'other', label: '其他', color: 'taskGrey' },
] as const;

/**
 * Compared with the trimmed text, so nine characters and a space aren't enough, but ten characters
 * are. The placeholder of the text field names the same number, so change both together.
 */
const MIN_CONTENT_LENGTH = 10;
/**
 * `type` has to be one of the keys in `TYPES`, otherwise no radio button would be selected at the
 * start. The names of the other two are those passed to `field`.
 */
const EMPTY_FEEDBACK = { type: 'problem', content: '', contact: '' };

/**
 * The server doesn't accept feedback yet. No button opens this page, and users who get here are sent to the customer
 * service.
 */
export function Feedback() {
  const navigation = useAppNavigation();
  const { values, change, field } = useForm({ kind: 'feedback', recordId: 'new' }, EMPTY_FEEDBACK);

  // Waits for the user's answer and leaves the page only if it is yes. After a no, the page stays
  // open with what was entered, as nothing here resets the form.
  const handleSubmit = async () => {
    if (
      await showConfirm(createDialogOrigin(), '提示', '暂时无法在线提交反馈，请联系人工客服', {
        yes: '联系人工客服',
        no: '取消',
      })
    ) {
      navigation.navigate('Service');
    }
  };

  return (
    <Screen form background="card" header={<ScreenHeader transparent title="意见反馈" />}>
      <View style={styles.part}>
        <FieldLabel label="反馈类型" />
        <View accessibilityRole="radiogroup" aria-label="反馈类型" style={styles.types}>
          {TYPES.map(({ key, label, color }) => {
            // The keys differ, so at most one type is chosen. The choice is shown by the border,
            // the bold text and the radio indicator, and `aria-checked` tells it to screen
            // readers, which can't rely on colours.
            const isChosen = key === values.type;
            return (
              <Touchable
                key={key}
                accessibilityRole="radio"
                aria-checked={isChosen}
                style={[styles.type, isChosen && { borderColor: colors[color] }]}
                onPress={() => change({ type: key })}
              >
                <AppText strong={isChosen} color={isChosen ? 'text' : 'textSoft'}>
                  {label}
                </AppText>
                <RadioIndicator selected={isChosen} color={color} />
              </Touchable>
            );
          })}
        </View>
      </View>
      <TextField
        required
        multiline
        numberOfLines={8}
        maxLength={500}
        label="反馈内容"
        placeholder="请详细描述您的问题或建议（至少10个字符）"
        {...field('content')}
      />
      <TextField label="联系方式（选填）" placeholder="请输入手机号或邮箱，方便我们联系您" {...field('contact')} />
      <View style={styles.part}>
        <AppText strong>上传图片（选填）</AppText>
        <AppText kind="small" color="textSoft">
          最多上传3张图片，每张不超过5MB
        </AppText>
        <Touchable style={styles.add} onPress={() => presentAlert('提示', '图片选择功能开发中')}>
          <Icon name="plus" color="textFaint" />
          <AppText kind="small" color="textSoft">
            添加图片
          </AppText>
        </Touchable>
      </View>
      <Button
        label="提交反馈"
        disabled={values.content.trim().length < MIN_CONTENT_LENGTH}
        onPress={() => void handleSubmit()}
      />
    </Screen>
  );
}

/**
 * Each type has a basis of 40% and may grow. Two of them take 80% and leave room for the gap,
 * while three would need 120% and wrap, so the four types form two rows of two. The border is 2
 * points wide even when a type isn't chosen, but then has the colour of the background. Choosing a
 * type therefore changes only the colour, and nothing moves.
 */
const styles = StyleSheet.create({
  types: { flexDirection: 'row', flexWrap: 'wrap', gap: space.m },
  type: {
    flexGrow: 1,
    flexBasis: '40%',
    minHeight: 52,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: space.l,
    borderWidth: 2,
    borderColor: colors.background,
    borderRadius: radius.m,
    backgroundColor: colors.background,
  },
  part: { gap: space.s },
  add: {
    width: 88,
    height: 88,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.xs,
    borderRadius: radius.m,
    backgroundColor: colors.background,
  },
});

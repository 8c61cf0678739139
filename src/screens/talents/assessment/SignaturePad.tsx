/*
 * Shows a web page for handwriting in a layer over the whole screen and turns its messages into
 * callbacks. The page sends JSON text, which is parsed and then either raises an alert or delivers
 * the signature and asks to close. The component never hides itself: the parent owns `visible` and
 * changes it in `onClose`.
 */
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AppText } from '../../../components/base/AppText';
import { Button } from '../../../components/controls/Button';
import { ModalLayer } from '../../../components/layers/ModalLayer';
import { ErrorState, LoadingState } from '../../../components/page/PageState';
import { colors, space } from '../../../components/tokens';
import { presentAlert } from '../../../platform/alerts/alert';
import { allowScreenRotation } from '../../../platform/device/screenRotation';
import { WebPage } from '../../../platform/page/webPage';
import { SIGN_PAD_PAGE } from './signPadPage';

interface Props {
  visible: boolean;
  onClose: () => void;
  /** Called with the signature, which is a PNG image as a data URL. */
  onSigned: (signature: string) => void;
}

/** Covers the whole screen, so that the user can write a signature. The phone may be held upright or sideways. */
export function SignaturePad({ visible, onClose, onSigned }: Props) {
  const { top, bottom } = useSafeAreaInsets();
  // What `allowScreenRotation` returns serves as the cleanup of the effect. React runs it when
  // `visible` turns false or the component unmounts, so the permission to rotate ends with the
  // pad.
  useEffect(() => (visible ? allowScreenRotation() : undefined), [visible]);

  const handleMessage = (text: string) => {
    // The fields come from parsed text and are typed as unknown, so each one is checked before it
    // is used.
    const { type, base64, message } = parseMessage(text);
    // An error leaves the pad open, so the user can try again. A missing or empty message is
    // replaced by a general one.
    if (type === 'err') presentAlert('提示', typeof message === 'string' && message ? message : '签名失败');
    // Errors, unknown types and empty signatures all end here, without closing the pad. Despite
    // its name, `base64` is passed on unchanged as the complete data URL, which SignTab uses
    // directly as the picture's address.
    if (type !== 'sig' || typeof base64 !== 'string' || !base64) return;
    onSigned(base64);
    onClose();
  };

  return (
    <ModalLayer visible={visible} kind="cover" label="手写签名" onClose={onClose}>
      <View accessibilityViewIsModal style={[styles.page, { paddingTop: top, paddingBottom: bottom }]}>
        <View style={styles.head}>
          <View style={styles.side}>
            <Button kind="quiet" size="medium" label="取消" style={styles.cancel} onPress={onClose} />
          </View>
          <AppText kind="title" accessibilityRole="header" numberOfLines={1}>
            手写签名
          </AppText>
          <View style={styles.side} />
        </View>
        <View style={styles.pad}>
          <WebPage
            html={SIGN_PAD_PAGE}
            scrollEnabled={false}
            placeholder={<LoadingState />}
            renderError={(retry) => <ErrorState onRetry={retry} />}
            onMessage={handleMessage}
          />
        </View>
      </View>
    </ModalLayer>
  );
}

function parseMessage(text: string): { type?: unknown; base64?: unknown; message?: unknown } {
  try {
    // The text 'null' is valid JSON, but destructuring null would throw. It becomes an empty
    // object instead.
    return (JSON.parse(text) as object | null) ?? {};
  } catch {
    // Text that isn't JSON gives a message without a type, which `handleMessage` ignores.
    return {};
  }
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: colors.card },
  head: { height: 48, flexDirection: 'row', alignItems: 'center' },
  // Both sides have the same width, so that the title stays in the centre.
  side: { flex: 1, alignItems: 'flex-start' },
  cancel: { paddingHorizontal: space.l },
  pad: { flex: 1 },
});

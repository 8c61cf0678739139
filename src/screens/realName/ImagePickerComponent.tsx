/*
 * Lets the user take, choose, replace and delete one photo, and shows it under a tilted stamp. The
 * component doesn't keep the photo: imageUri from the parent decides between the empty frame and
 * the preview, and changes are only reported through the callbacks. The empty frame and the
 * replace button open the same alert, which states the purpose of the permission and whose buttons
 * start the camera or the album.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Picture } from '../../components/base/Picture';
import { Touchable } from '../../components/base/Touchable';
import { IdCardIllustration } from '../../components/drawings/IdCardIllustration';
import { Icon } from '../../components/icons/Icon';
import { colors, radius, space } from '../../components/tokens';
import { presentAlert } from '../../platform/alerts/alert';
import { createDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert, showConfirm } from '../../platform/alerts/dialogs';
import { getUserErrorMessage } from '../../platform/getUserErrorMessage';
import { log } from '../../platform/log';
import { CameraPermissionError } from '../../platform/media/pickMedia';
import { pickPhotos } from '../../services/uploads/pickAndUpload';

interface Props {
  imageUri?: string;
  /**
   * Also called when a new photo replaces an old one; onImageRemoved isn't called in that case.
   */
  onImageSelected: (path: string) => void;
  onImageRemoved: () => void;
  /**
   * Doubles as the accessibility label. It has to start with four characters that can be cut off,
   * such as 点击上传, because the rest names the photo on the replace and delete buttons.
   */
  placeholder: string;
  subPlaceholder: string;
  permissionPurpose: string;
  /** Watermark over the preview. The photo that is sent has no watermark. */
  stampText: string;
  /** Maximum size of the photo in pixels. The frame has the same proportions. */
  size: { width: number; height: number };
  /** The side of an ID card that is drawn in the empty frame. Leave this out for other photos. */
  side?: 'front' | 'back';
  /**
   * Removes the album as a source, for photos that must be taken on the spot.
   */
  cameraOnly?: boolean;
}

/** Frame for one photo that proves the user's identity, with buttons to replace and delete it. */
export function ImagePickerComponent({ imageUri, onImageSelected, size, cameraOnly, ...props }: Props) {
  const { placeholder, subPlaceholder, permissionPurpose, stampText, side, onImageRemoved } = props;
  // The frame fills the width and derives its height: 800 x 500 gives a ratio of 1.6, and 600 x
  // 800 gives 0.75.
  const frame = [styles.frame, { aspectRatio: size.width / size.height }];

  const pick = async (from: 'camera' | 'album') => {
    // Created before the wait for the picker, and shared by both error dialogs below.
    const origin = { ...createDialogOrigin(), actionName: placeholder };
    // Photos from the album aren't cropped, so the ID card may fill only a part of an upright photo. Use the longest
    // side as the limit for both width and height, so that the text on the card stays readable.
    const longestSide = Math.max(size.width, size.height);
    // For a card of 800 x 500, the album limit is 800 x 800. An upright photo of 3000 x 4000,
    // scaled in proportion, then keeps 600 x 800 pixels; a height limit of 500 would leave 375 x
    // 500.
    const { width, height } = from === 'album' ? { width: longestSide, height: longestSide } : size;
    try {
      const [photo] = await pickPhotos({
        from,
        cropping: from === 'camera',
        compressImageMaxWidth: width,
        compressImageMaxHeight: height,
      });
      // An empty result reports nothing, so the current photo stays.
      if (photo) onImageSelected(photo.path);
    } catch (error) {
      // Has to come before the general handling: the message of this error is shown unchanged, and
      // a refused permission isn't logged as a failed pick.
      if (error instanceof CameraPermissionError) return showAlert(origin, '提示', error.message);
      log.warn('选择图片失败:', error);
      showAlert(
        origin,
        '错误',
        getUserErrorMessage(error, from === 'camera' ? '拍照失败，请重试' : '选择图片失败，请重试'),
      );
    }
  };

  // Explains the use of the photo before the camera or album is opened. With cameraOnly, the early
  // return keeps the album button from being offered.
  const handlePickImage = () => {
    const cancel = { text: '取消', style: 'cancel' } as const;
    if (cameraOnly) {
      return presentAlert('拍照说明', permissionPurpose, [
        cancel,
        { text: '知道了，去拍摄', onPress: () => void pick('camera') },
      ]);
    }
    presentAlert('选择图片', `权限说明：${permissionPurpose}\n\n请选择图片来源：`, [
      { text: '拍照', onPress: () => void pick('camera') },
      { text: '从相册选择', onPress: () => void pick('album') },
      cancel,
    ]);
  };

  // Reports the removal only after the user has confirmed it. Clearing imageUri is up to the
  // parent, and the preview stays until that happens.
  const handleRemoveImage = async () => {
    if (
      await showConfirm(createDialogOrigin(), '确认删除', '确定要删除这张图片吗？', {
        yes: '删除',
        no: '取消',
        isDestructive: true,
      })
    )
      onImageRemoved();
  };

  if (!imageUri) {
    return (
      <Touchable
        accessibilityLabel={placeholder}
        pressEffect="sunken"
        style={[frame, styles.empty]}
        onPress={handlePickImage}
      >
        {side && (
          <View style={styles.card}>
            <IdCardIllustration side={side} width={112} />
          </View>
        )}
        <View style={styles.row}>
          <Icon name={cameraOnly ? 'camera' : 'plus'} size={18} strokeWidth={2} />
          <AppText strong>{placeholder}</AppText>
        </View>
        <AppText kind="small" color="textSoft">
          {subPlaceholder}
        </AppText>
      </Touchable>
    );
  }
  // The order of the children sets the layers: photo, stamp, buttons. The stamp ignores touches.
  // In the labels, slice(4) turns 点击上传身份证正面 into 身份证正面, which gives 更换身份证正面 for the replace
  // button.
  return (
    <View style={frame}>
      <Picture uri={imageUri} style={StyleSheet.absoluteFill} />
      <View pointerEvents="none" style={styles.stamp}>
        <AppText kind="title" center numberOfLines={2} style={styles.stampText}>
          {stampText}
        </AppText>
      </View>
      <View style={styles.controls}>
        <Touchable
          accessibilityLabel={`更换${placeholder.slice(4)}`}
          visibleSize={CONTROL_SIZE}
          style={[styles.control, styles.change]}
          onPress={handlePickImage}
        >
          <Icon name="refresh" size={18} color="onAccent" strokeWidth={2} />
        </Touchable>
        <Touchable
          accessibilityLabel={`删除${placeholder.slice(4)}`}
          visibleSize={CONTROL_SIZE}
          style={[styles.control, styles.remove]}
          onPress={() => void handleRemoveImage()}
        >
          <Icon name="xguanbi" size={18} color="onAccent" strokeWidth={2} />
        </Touchable>
      </View>
    </View>
  );
}

/**
 * Must stay above the styles: they read it while the module is evaluated, and a const can't be
 * read before its declaration has run.
 */
const CONTROL_SIZE = 36;

const styles = StyleSheet.create({
  frame: { width: '100%', alignItems: 'center', justifyContent: 'center', overflow: 'hidden', borderRadius: radius.m },
  empty: {
    gap: space.xs,
    borderWidth: 1.5,
    borderStyle: 'dashed',
    borderColor: colors.idle,
    backgroundColor: colors.background,
  },
  card: { marginBottom: space.s, opacity: 0.5 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  stamp: {
    maxWidth: '70%',
    paddingVertical: space.xs,
    paddingHorizontal: space.m,
    borderRadius: 6,
    borderWidth: 2,
    borderColor: colors.stamp,
    backgroundColor: colors.stampBackground,
    transform: [{ rotate: '-15deg' }],
  },
  stampText: { color: colors.stamp, fontWeight: '700' },
  controls: { position: 'absolute', top: space.s, right: space.s, flexDirection: 'row', gap: space.s },
  control: {
    width: CONTROL_SIZE,
    height: CONTROL_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    borderWidth: 2,
    borderColor: colors.card,
  },
  change: { backgroundColor: colors.ink },
  remove: { backgroundColor: colors.danger },
});

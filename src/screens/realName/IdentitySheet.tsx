/*
 * Renders the sheet in which the user enters identity data, adds three photos and accepts an
 * agreement before submitting. The field values, the recognition of photos and the submission
 * belong to the identity object that the parent passes in; only the consent and the open state of
 * the agreement are kept here. Card photos go to the identity handlers together with their side,
 * while the selfie is written straight into the form. Dates are converted in both directions,
 * between eight digits in the form and dashed days in the date fields.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { Agreement } from '../../api/help/helpCentre';
import { AppText } from '../../components/base/AppText';
import { Button, ButtonRow } from '../../components/controls/Button';
import { Checkbox } from '../../components/controls/Checkbox';
import { Chip, ChipRow } from '../../components/controls/Chip';
import { TextField } from '../../components/controls/TextField';
import { TextLink } from '../../components/controls/TextLink';
import { CancelButton } from '../../components/layers/CloseButtons';
import { DayField } from '../../components/layers/DayField';
import { Sheet } from '../../components/layers/Sheet';
import { BulletList } from '../../components/lists/BulletList';
import { RichText } from '../../components/richText/RichText';
import { space } from '../../components/tokens';
import type { ScreenData } from '../../hooks/useScreenData';
import { useScreenSize } from '../../hooks/useScreenSize';
import { toDay } from '../../services/formats/calendar';
import { cleanIdNumber, dateToYyyyMMdd, hasAllRequiredFields, yyyyMMddToDate, type IdCardSide } from './identityForm';
import { ImagePickerComponent } from './ImagePickerComponent';
import type { IdentityForm } from './useIdentityForm';

interface Props {
  visible: boolean;
  onClose: () => void;
  agreement: ScreenData<Agreement>;
  identity: IdentityForm;
}

const WATERMARK_TEXT = '仅用于Lumora实名认证';
/**
 * Both sizes serve as pixel limits and as the shape of the preview, so a change here also changes
 * the layout of the sheet.
 */
const CARD_SIZE = { width: 800, height: 500 };
const SELFIE_SIZE = { width: 600, height: 800 };
const ID_CARD_PURPOSE = '您选择的照片将用于实名认证，仅用于身份核验与审核，不会用于其他用途。';
const DEFAULT_TITLE = '用户实名认证协议';

/** Form for the real-name verification. Photos of the ID card fill in the text fields automatically. */
export function IdentitySheet({ visible, onClose, agreement: { data: agreement, failure, reload }, identity }: Props) {
  const { form, isRecognizing } = identity;
  const { values, change, field, busy: submitting } = form;
  const [agreed, setAgreed] = useState(false);
  const [isAgreementOpen, setAgreementOpen] = useState(false);
  const { width } = useScreenSize();
  // An agreement with an empty title gets the default too, which ?? would let through.
  const title = agreement?.title || DEFAULT_TITLE;
  // The user has to accept the agreement again each time the sheet opens.
  const [wasVisible, setWasVisible] = useState(visible);
  // The state is adjusted during rendering instead of in an effect, so React renders again at once
  // and the old tick is never painted. Setting wasVisible ends the repetition: the next pass finds
  // both values equal. The block runs on closing as well as on opening.
  if (visible !== wasVisible) {
    setWasVisible(visible);
    setAgreed(false);
    setAgreementOpen(false);
  }
  // Connects a date field to the form. The text 20190612 is shown as 2019-06-12, and a picked
  // 2019-06-12 is stored as 20190612. An empty text becomes undefined.
  const getDateProps = (name: 'born' | 'idCardIssueDate' | 'idCardExpireDate') => ({
    // A text that is no date, such as 长期 (no expiry), is shown as it is.
    value: yyyyMMddToDate(values[name]) ?? (values[name] || undefined),
    onChange: (day: string) => change({ [name]: dateToYyyyMMdd(day) }),
  });
  // Props that both card frames share. The side is bound into the handlers, so each frame acts on
  // its own half of the form.
  const getPhotoProps = (side: IdCardSide) => ({
    side,
    size: CARD_SIZE,
    stampText: WATERMARK_TEXT,
    subPlaceholder: '建议尺寸：800x500px',
    permissionPurpose: ID_CARD_PURPOSE,
    onImageSelected: (path: string) => void identity.handleImageSelected(side, path),
    onImageRemoved: () => identity.removeImage(side),
  });

  /**
   * Shows whether a photo is being read, or a retry link if its upload has failed. Without the uploaded URL, the form
   * can't be submitted.
   */
  const getUploadStatus = (side: IdCardSide, path?: string, url?: string) => {
    // Tested first, because a photo that is still being read may have no URL yet and would
    // otherwise get the retry link.
    if (isRecognizing(side)) return '识别中...';
    // Without a photo there is nothing to retry, and a URL proves that the upload worked. A path
    // such as blob:1 without a URL falls through to the link.
    if (!path || url) return undefined;
    // Passes the stored path to the handler that a new photo also uses, so the user needn't choose
    // the photo again.
    return <TextLink label="上传失败，点击重试" onPress={() => void identity.handleImageSelected(side, path)} />;
  };

  // The checkbox and the agreement link stay disabled until there is content, so nobody can accept
  // a text they can't open. The submit button needs the consent and hasAllRequiredFields, which
  // only looks for blanks: an ID number of 16 digits leaves it enabled, as the format is checked
  // by findFormError. In the ID number field, onChangeText must stay behind the spread of
  // field('idCard'), because the later prop wins and cleans the input.
  return (
    <Sheet
      keepsInput
      largeTitle
      visible={visible}
      title="手动输入认证信息"
      onClose={onClose}
      footer={
        <View style={styles.foot}>
          {!agreement && failure ? (
            <TextLink icon="refresh" label="认证协议未能加载，点击重试" onPress={() => void reload()} />
          ) : (
            <View style={styles.agreement}>
              <Checkbox checked={agreed} disabled={!agreement?.content} label={`同意《${title}》`} onChange={setAgreed}>
                <AppText kind="small" color="textSoft">
                  我已阅读并同意
                </AppText>
              </Checkbox>
              <TextLink label={`《${title}》`} disabled={!agreement?.content} onPress={() => setAgreementOpen(true)} />
            </View>
          )}
          <ButtonRow>
            <CancelButton />
            <Button
              label={submitting ? '提交中...' : '提交并人脸核验'}
              busy={submitting}
              disabled={!agreed || !hasAllRequiredFields(values)}
              onPress={() => void identity.handleSubmitManualAuth(agreed)}
            />
          </ButtonRow>
        </View>
      }
    >
      <FieldLabel
        text="身份证正面"
        hint="上传后将自动识别并补全下方表单"
        endContent={getUploadStatus('front', values.idCardFront, values.idCardFrontUrl)}
      />
      <ImagePickerComponent
        {...getPhotoProps('front')}
        placeholder="点击上传身份证正面"
        imageUri={values.idCardFront}
      />
      <FieldLabel
        text="身份证反面"
        hint="上传后将自动识别签发机关与有效期"
        endContent={getUploadStatus('back', values.idCardBack, values.idCardBackUrl)}
      />
      <ImagePickerComponent {...getPhotoProps('back')} placeholder="点击上传身份证反面" imageUri={values.idCardBack} />

      <TextField required label="真实姓名" placeholder="请输入真实姓名" maxLength={20} {...field('realName')} />
      <TextField
        required
        label="身份证号"
        placeholder="请输入身份证号"
        autoCapitalize="characters"
        {...field('idCard')}
        onChangeText={(idCard) => change({ idCard: cleanIdNumber(idCard) })}
      />
      <FieldLabel text="性别、民族" />
      <TextField accessibilityLabel="性别" placeholder="性别（必填/上传正面识别）" {...field('sex')} />
      <TextField accessibilityLabel="民族" placeholder="民族（必填/上传正面识别）" {...field('nation')} />
      <FieldLabel text="出生日期" />
      <DayField
        label="出生日期"
        placeholder="请选择出生日期（必填/上传正面识别）"
        earliest="1900-01-01"
        latest={toDay()}
        opensAt="2000-01-01"
        {...getDateProps('born')}
      />
      <TextField required multiline label="住址" placeholder="请填写住址（必填/上传正面识别）" {...field('address')} />

      <TextField
        required
        label="签发机关"
        placeholder="请填写签发机关（必填/上传反面识别）"
        {...field('idCardIssueDepartment')}
      />
      <FieldLabel text="签发日期、失效日期" />
      <DayField
        label="签发日期"
        placeholder="请选择签发日期（必填）"
        opensAt="2010-01-01"
        {...getDateProps('idCardIssueDate')}
      />
      <DayField
        label="失效日期"
        placeholder="请选择失效日期（必填）"
        opensAt="2030-12-31"
        {...getDateProps('idCardExpireDate')}
      />
      <ChipRow accessibilityLabel="失效日期">
        <Chip
          label="长期"
          selected={values.idCardExpireDate === '长期'}
          onPress={() => change({ idCardExpireDate: '长期' })}
        />
      </ChipRow>

      <FieldLabel text="自拍照" hint="请使用相机现场拍摄本人清晰面部照片，用于与身份证信息比对" />
      <ImagePickerComponent
        cameraOnly
        size={SELFIE_SIZE}
        stampText={WATERMARK_TEXT}
        placeholder="点击拍摄自拍照"
        subPlaceholder="仅支持相机拍照"
        permissionPurpose="自拍照将用于与身份证信息进行人脸比对，仅用于实名认证。"
        imageUri={values.selfie}
        onImageSelected={(selfie) => change({ selfie })}
        onImageRemoved={() => change({ selfie: undefined })}
      />
      <BulletList lines={PHOTO_TIPS} />

      <Sheet visible={isAgreementOpen} title={title} onClose={() => setAgreementOpen(false)}>
        <RichText html={agreement?.content ?? ''} width={Math.max(280, width - 2 * space.xl)} />
      </Sheet>
    </Sheet>
  );
}

/**
 * Label row above a photo frame or a group of inputs. A string in endContent becomes a status text
 * in a polite live region, an element such as the retry link is placed as it is, and undefined
 * adds nothing. The red star is drawn in every case, so this label only suits required fields.
 */
const FieldLabel = ({ text, hint, endContent }: { text: string; hint?: string; endContent?: React.ReactNode }) => (
  <View style={styles.label}>
    <AppText strong style={styles.name}>
      {text}{' '}
      <AppText strong color="danger">
        *
      </AppText>
    </AppText>
    {typeof endContent === 'string' ? (
      <AppText kind="small" strong color="accentText" accessibilityLiveRegion="polite">
        {endContent}
      </AppText>
    ) : (
      endContent
    )}
    {hint && (
      <AppText kind="small" color="textSoft" style={styles.hint}>
        {hint}
      </AppText>
    )}
  </View>
);

/**
 * May stand below the component that uses it, since the list is read when the sheet renders, after
 * the module has been evaluated.
 */
const PHOTO_TIPS = [
  '请确保身份证照片清晰、完整，信息可见',
  '自拍照须为本人现场拍摄清晰正脸，仅支持相机拍照，用于人脸核验',
  '提交后将自动进行人脸核验，通过即认证成功',
  '您的个人信息将被严格保密',
];

/**
 * In the label row, flexGrow on the name pushes the status to the right edge, and the full width
 * of the hint forces it onto a line of its own.
 */
const styles = StyleSheet.create({
  foot: { gap: space.s },
  agreement: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center' },
  label: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', marginTop: space.s },
  name: { flexGrow: 1 },
  hint: { width: '100%' },
});

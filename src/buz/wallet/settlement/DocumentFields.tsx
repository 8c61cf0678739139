/*
 * Renders an upload field for each document that the chosen settlement method requires, and a link
 * that brings back the documents on file. The values belong to the parent's form: uploading,
 * removing and restoring all report through `onChange`, and nothing is stored here. A document's
 * value is a text that can be a web address, which is shown as a picture, or a provider's file id,
 * which only gets a hint.
 */
import { DocumentField } from '../../../components/controls/DocumentField';
import { TextLink } from '../../../components/controls/TextLink';
import type { FormFieldProps } from '../../../hooks/useForm';
import type { PhotoUploads } from '../../../hooks/usePhotoUploads';
import { isProviderFileId, isWebAddress, type DocumentName, type SettlementChange } from './settlementChange';

type DocumentValues = Pick<SettlementChange, DocumentName>;

/**
 * 2 × 1024 × 1024 = 2,097,152 bytes, applied to each photo separately.
 */
const MAX_BYTES = 2 * 1024 * 1024;
const UPLOAD_HINT = '拍照或从相册选择；也可点「恢复进件已传」。';

/**
 * `satisfies` demands an entry for each `DocumentName` and still keeps the exact shape of the
 * entries.
 */
const DOCUMENTS = {
  permit: {
    label: '开户许可证 / 基本存款账户信息',
    button: '拍照 / 相册上传',
    reusedHint: '已使用进件材料',
    title: '上传开户许可证',
    text: UPLOAD_HINT,
    scope: 'buz-settlement-corporate-open-permit',
  },
  front: {
    label: '结算银行卡正面',
    button: '上传银行卡正面',
    reusedHint: '已使用进件卡图（正面）',
    title: '上传银行卡正面',
    text: UPLOAD_HINT,
    scope: 'buz-settlement-bank-card-front',
  },
  back: {
    label: '结算银行卡反面',
    button: '上传银行卡反面',
    reusedHint: '已使用进件卡图（反面）',
    title: '上传银行卡反面',
    text: '拍照或从相册选择。',
    scope: 'buz-settlement-bank-card-back',
  },
} satisfies Record<DocumentName, object>;

interface Props {
  values: SettlementChange;
  getErrorProps: (document: DocumentName) => FormFieldProps;
  /**
   * Documents on file, with an empty string for one that doesn't exist. The restore link appears
   * if at least one for the current method isn't empty.
   */
  stored: DocumentValues;
  uploads: PhotoUploads;
  disabled: boolean;
  onChange: (changes: Partial<DocumentValues>) => void;
}

/** Photos that prove who owns the account: the permit of a company, or both sides of a personal card. */
export function DocumentFields({ values, getErrorProps, stored, uploads, disabled, onChange }: Props) {
  // Only these names are rendered and restored, so the documents of the other method stay
  // untouched.
  const documentNames = values.method === 'corporate' ? (['permit'] as const) : (['front', 'back'] as const);
  // Puts the documents back in a single change, so both sides of a card are replaced together.
  const restore = () => onChange(Object.fromEntries(documentNames.map((name) => [name, stored[name]])));
  return (
    <>
      {documentNames.map((name) => {
        // What remains in `photo` is the title, text and scope, which go to the upload; the rest
        // is for the field itself.
        const { label, button, reusedHint, ...photo } = DOCUMENTS[name];
        return (
          <DocumentField
            key={name}
            required
            label={label}
            {...getErrorProps(name)}
            hint={isProviderFileId(values[name]) ? reusedHint : undefined}
            uri={isWebAddress(values[name]) ? values[name] : ''}
            isUploading={uploads.isBusy(name)}
            placeholder={button}
            onPress={() => {
              if (disabled) return;
              // The form changes only when the upload delivers an address, so the previous photo
              // stays in the values until then.
              void uploads.upload(name, { ...photo, maxSizeBytes: MAX_BYTES }, (address) =>
                onChange({ [name]: address }),
              );
            }}
            onRemove={() => {
              // Empties the form's value but not `stored`, so a removed document can still be
              // restored.
              if (!disabled) onChange({ [name]: '' });
            }}
          />
        );
      })}
      {documentNames.some((name) => stored[name] !== '') && (
        <TextLink
          label={values.method === 'corporate' ? '恢复进件已传' : '恢复进件已传（正反面）'}
          disabled={disabled}
          onPress={restore}
        />
      )}
    </>
  );
}

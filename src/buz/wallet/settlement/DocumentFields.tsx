import { DocumentField } from '../../../components/controls/DocumentField';
import { TextLink } from '../../../components/controls/TextLink';
import type { FormFieldProps } from '../../../hooks/useForm';
import type { PhotoUploads } from '../../../hooks/usePhotoUploads';
import { isProviderFileId, isWebAddress, type DocumentName, type SettlementChange } from './settlementChange';

type DocumentValues = Pick<SettlementChange, DocumentName>;

const MAX_BYTES = 2 * 1024 * 1024;
const UPLOAD_HINT = '拍照或从相册选择；也可点「恢复进件已传」。';

const DOCUMENTS = {
  permit: {
    label: '开户许可证 / 基本存款账户信息',
    button: '拍照 / 相册上传',
    lodged: '已使用进件材料',
    title: '上传开户许可证',
    text: UPLOAD_HINT,
    scope: 'buz-settlement-corporate-open-permit',
  },
  front: {
    label: '结算银行卡正面',
    button: '上传银行卡正面',
    lodged: '已使用进件卡图（正面）',
    title: '上传银行卡正面',
    text: UPLOAD_HINT,
    scope: 'buz-settlement-bank-card-front',
  },
  back: {
    label: '结算银行卡反面',
    button: '上传银行卡反面',
    lodged: '已使用进件卡图（反面）',
    title: '上传银行卡反面',
    text: '拍照或从相册选择。',
    scope: 'buz-settlement-bank-card-back',
  },
} satisfies Record<DocumentName, object>;

interface Props {
  values: SettlementChange;
  getErrorProps: (paper: DocumentName) => FormFieldProps;
  stored: DocumentValues;
  uploads: PhotoUploads;
  disabled: boolean;
  onChange: (papers: Partial<DocumentValues>) => void;
}

/** Photos that prove who owns the account: the permit of a company, or both sides of a personal card. */
export function DocumentFields({ values, getErrorProps, stored, uploads, disabled, onChange }: Props) {
  const documentNames = values.method === 'corporate' ? (['permit'] as const) : (['front', 'back'] as const);
  const restore = () => onChange(Object.fromEntries(documentNames.map((place) => [place, stored[place]])));
  return (
    <>
      {documentNames.map((place) => {
        const { label, button, lodged, ...photo } = DOCUMENTS[place];
        return (
          <DocumentField
            key={place}
            required
            label={label}
            {...getErrorProps(place)}
            hint={isProviderFileId(values[place]) ? lodged : undefined}
            uri={isWebAddress(values[place]) ? values[place] : ''}
            isUploading={uploads.isBusy(place)}
            placeholder={button}
            onPress={() => {
              if (disabled) return;
              void uploads.upload(place, { ...photo, maxSizeBytes: MAX_BYTES }, (address) =>
                onChange({ [place]: address }),
              );
            }}
            onRemove={() => {
              if (!disabled) onChange({ [place]: '' });
            }}
          />
        );
      })}
      {documentNames.some((place) => stored[place] !== '') && (
        <TextLink
          label={values.method === 'corporate' ? '恢复进件已传' : '恢复进件已传（正反面）'}
          disabled={disabled}
          onPress={restore}
        />
      )}
    </>
  );
}

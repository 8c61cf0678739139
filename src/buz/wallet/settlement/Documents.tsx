/*
 * Shows an upload field for each paper that the chosen settlement method needs, and a link that
 * puts the stored papers back. It keeps no state of its own: the values come in through `of`, and
 * an upload, a removal or a restore goes out through `onChange` as a partial set of papers for the
 * parent to merge.
 */
import { DocumentField } from '../../../components/controls/DocumentField';
import { TextLink } from '../../../components/controls/TextLink';
import type { FormFieldProps } from '../../../hooks/useForm';
import type { PhotoUploads } from '../../../hooks/usePhotoUploads';
import { isAddress, isLodged, type Change, type Paper } from './settlementChange';

type Papers = Pick<Change, Paper>;

const MOST_BYTES = 2 * 1024 * 1024;
const HOW = '拍照或从相册选择；也可点「恢复进件已传」。';

/**
 * `satisfies` demands an entry for each `Paper`. The label, button and lodged text go to the
 * field; the remaining title, text and scope go to the upload.
 */
const PAPERS = {
  permit: {
    label: '开户许可证 / 基本存款账户信息',
    button: '拍照 / 相册上传',
    lodged: '已使用进件材料',
    title: '上传开户许可证',
    text: HOW,
    scope: 'buz-settlement-corporate-open-permit',
  },
  front: {
    label: '结算银行卡正面',
    button: '上传银行卡正面',
    lodged: '已使用进件卡图（正面）',
    title: '上传银行卡正面',
    text: HOW,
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
} satisfies Record<Paper, object>;

interface Props {
  of: Change;
  mark: (paper: Paper) => FormFieldProps;
  stored: Papers;
  uploads: PhotoUploads;
  disabled: boolean;
  onChange: (papers: Partial<Papers>) => void;
}

/** What proves the account: the permit of a company, or both sides of a person's card. */
export function Documents({ of, mark, stored, uploads, disabled, onChange }: Props) {
  // `as const` keeps the literal names, so that they can index `PAPERS`, `of` and `stored`.
  const places = of.method === 'corporate' ? (['permit'] as const) : (['front', 'back'] as const);
  // Hands over the papers of the current method in one call, empty ones included: with only a
  // stored front, a personal card gets that front and `back: ''`.
  const restore = () => onChange(Object.fromEntries(places.map((place) => [place, stored[place]])));
  return (
    <>
      {places.map((place) => {
        const { label, button, lodged, ...photo } = PAPERS[place];
        return (
          <DocumentField
            key={place}
            required
            label={label}
            {...mark(place)}
            hint={isLodged(of[place]) ? lodged : undefined}
            uri={isAddress(of[place]) ? of[place] : ''}
            isUploading={uploads.isBusy(place)}
            placeholder={button}
            onPress={() => {
              // Checked at the press, because the field itself isn't told that the form is
              // disabled.
              if (disabled) return;
              void uploads.upload(place, { ...photo, maxSizeBytes: MOST_BYTES }, (address) =>
                onChange({ [place]: address }),
              );
            }}
            onRemove={() => {
              if (!disabled) onChange({ [place]: '' });
            }}
          />
        );
      })}
      {places.some((place) => stored[place] !== '') && (
        <TextLink
          label={of.method === 'corporate' ? '恢复进件已传' : '恢复进件已传（正反面）'}
          disabled={disabled}
          onPress={restore}
        />
      )}
    </>
  );
}

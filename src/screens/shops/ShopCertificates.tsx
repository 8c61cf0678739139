import type { StoreCertificate } from '../../api/base/shops';
import { MediaViewer } from '../../components/layers/MediaViewer';

interface Props {
  visible: boolean;
  /** Undefined as long as nobody knows them. */
  certificates: StoreCertificate[] | undefined;
  onClose: () => void;
}

/** The shop's licences, as pictures that fill the screen. */
export function ShopCertificates({ visible, certificates, onClose }: Props) {
  const media = certificates?.map(({ name, url }) => ({ uri: url, label: name })) ?? [{ label: '—' }];
  return (
    <MediaViewer
      visible={visible}
      staysOnTap="anywhere"
      title="店铺资质"
      media={media.length > 0 ? media : [{ label: '暂无资质' }]}
      onClose={onClose}
    />
  );
}

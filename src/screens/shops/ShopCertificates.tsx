import type { StoreCertificate } from '../../api/base/shops';
import { MediaViewer } from '../../components/layers/MediaViewer';

interface Props {
  visible: boolean;
  /** Undefined until the shop's details are loaded. */
  certificates: StoreCertificate[] | undefined;
  onClose: () => void;
}

/** Shows the shop's certificates, such as the business licence, in full screen. */
export function ShopCertificates({ visible, certificates, onClose }: Props) {
  const media = certificates?.map(({ name: label, url }) => ({ uri: url, label })) ?? [{ label: '—' }];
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

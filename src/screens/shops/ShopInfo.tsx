import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Row, Section } from '../../components/lists/Row';
import { pointsText } from '../../components/shops/pointsText';
import { openLink } from '../../platform/links';
import type { ShopSummary } from '../../services/shops/shop';
import { SafetyCheck } from './SafetyCheck';
import { ShopCertificates } from './ShopCertificates';
import type { ShopPublicDetail } from './useShopDetail';

interface Props {
  shop: ShopSummary;
  detail: ShopPublicDetail | undefined;
  loading: boolean;
}

const LOADING = '加载中…';
const UNKNOWN = '—';

export function ShopInfo({ shop, detail, loading }: Props) {
  const [open, setOpen] = useState<'callCheck' | 'certificateCheck' | 'certificates'>();
  const close = () => setOpen(undefined);
  const missing = (text: string) => (detail ? text : loading ? LOADING : UNKNOWN);
  const canCall = Boolean(shop.phone) || loading;

  const call = () => {
    close();
    if (shop.phone) void openLink(`tel:${shop.phone}`);
  };
  return (
    <>
      <Section title="店铺信息">
        <Row label="店铺名称" value={shop.name} />
        <Row label="综合评分" value={`${shop.rating.toFixed(1)} 分`} />
        <Row label="月售订单" value={String(shop.sales ?? '')} />
        <Row label="距离" value={`${shop.distance.toFixed(2)}km`} />
        <Row
          label="线下积分比"
          value={typeof shop.offlineProfitRatio === 'number' ? pointsText(shop.offlineProfitRatio) : missing('未填写')}
        />
        <Row label="营业时间" value={shop.businessHours || '09:00-22:00'} />
        <Row
          label="详细地址"
          value={
            <AppText kind="small" color="textSoft" numberOfLines={3} style={styles.address}>
              {detail?.store_address || missing('暂无')}
            </AppText>
          }
        />
        <Row
          icon="phone"
          label={`电话联系 ${shop.phone || missing('暂无')}`}
          onPress={canCall ? () => setOpen('callCheck') : undefined}
        />
        <Row icon="xzhanghao" label="查看店铺资质" onPress={() => setOpen('certificateCheck')} />
      </Section>
      <SafetyCheck
        visible={open === 'callCheck'}
        reason="拨打店铺电话前，请先完成滑动验证"
        onClose={close}
        onVerifySuccess={call}
      />
      {/* The licences open from within the check: iOS shows no second window while the first is still closing. */}
      <SafetyCheck
        visible={open === 'certificateCheck' || open === 'certificates'}
        reason="查看店铺资质前，请先完成滑动验证"
        onClose={close}
        onVerifySuccess={() => setOpen('certificates')}
      >
        <ShopCertificates
          visible={open === 'certificates'}
          certificates={detail?.store_certificates ?? []}
          onClose={close}
        />
      </SafetyCheck>
    </>
  );
}

const styles = StyleSheet.create({ address: { flex: 2, textAlign: 'right' } });

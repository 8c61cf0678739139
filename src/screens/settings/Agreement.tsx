import { StyleSheet } from 'react-native';

import { apiService } from '../../api/ApiService';
import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { Empty, Failed, Loading } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { AgreementRichText } from '../../components/richText/AgreementRichText';
import { space } from '../../components/tokens';
import { useLatest } from '../../hooks/useLatest';
import { useScreenSize } from '../../hooks/useScreenSize';
import { formatDisplayDate } from '../../services/displayDate';

export const UserAgreement = () => <AgreementPage id="user_agreement" title="用户协议" />;

export const PrivacyPolicy = () => <AgreementPage id="privacy_policy" title="隐私策略" />;

interface Props {
  id: 'user_agreement' | 'privacy_policy';
  title: string;
}

function AgreementPage({ id, title }: Props) {
  const { width } = useScreenSize();
  const { latest: reply, retry } = useLatest(id, () => apiService.getUserAgreement(id, 'life'));
  const agreement = reply?.success ? reply.data : undefined;

  return (
    <Screen header={<ScreenHeader title={title} />}>
      <Card style={styles.page}>
        {!reply && <Loading />}
        {reply && !reply.success && <Failed title="暂无内容" message={reply.message} onRetry={retry} />}
        {reply?.success && !agreement?.content && <Empty icon="xbijijilu" title="暂无内容" />}
        {agreement?.content && (
          <>
            <AppText kind="heading">{agreement.title || title}</AppText>
            {agreement.updated_at && (
              <AppText kind="small" color="textSoft" style={styles.updated}>
                最后更新时间：{formatDisplayDate(agreement.updated_at)}
              </AppText>
            )}
            <AgreementRichText html={agreement.content} width={width - 2 * (space.l + space.xl)} />
          </>
        )}
      </Card>
    </Screen>
  );
}

const styles = StyleSheet.create({
  page: { gap: space.m, padding: space.xl },
  updated: { textAlign: 'right' },
});

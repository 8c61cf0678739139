/*
 * Shows the user agreement or the privacy policy as loaded from the server. The two exported
 * screens differ only in the `id` and the title they give to `AgreementPage`, which loads the
 * document, waits through `Loaded` and renders its HTML. A document without content gets an empty
 * state instead.
 */
import { StyleSheet } from 'react-native';

import { apiService } from '../../api/ApiService';
import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { Loaded } from '../../components/page/Loaded';
import { Empty } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { AgreementRichText } from '../../components/richText/AgreementRichText';
import { space } from '../../components/tokens';
import { useScreenData } from '../../hooks/useScreenData';
import { useScreenSize } from '../../hooks/useScreenSize';
import { formatDisplayDate } from '../../services/displayDate';

export const UserAgreement = () => <AgreementPage id="user_agreement" title="用户协议" />;

export const PrivacyPolicy = () => <AgreementPage id="privacy_policy" title="隐私策略" />;

interface Props {
  id: 'user_agreement' | 'privacy_policy';
  /**
   * The header always shows this title. The heading above the text uses it only if the server
   * sends no title.
   */
  title: string;
}

function AgreementPage({ id, title }: Props) {
  const { width } = useScreenSize();
  // The `id` is both the document to request and the key of the loaded data, which keeps the two
  // documents apart.
  const agreement = useScreenData(() => apiService.getUserAgreement(id, 'life'), { key: id, guests: true });

  // The server's `title` is renamed to `name` so that it doesn't hide the prop, which is needed as
  // the fallback. The HTML gets an explicit width: the screen's minus `space.l` and `space.xl` on
  // both sides.
  return (
    <Screen header={<ScreenHeader title={title} />}>
      <Card style={styles.page}>
        <Loaded of={agreement}>
          {({ title: name, updated_at, content }) =>
            content ? (
              <>
                <AppText kind="heading">{name || title}</AppText>
                {updated_at && (
                  <AppText kind="small" color="textSoft" style={styles.updated}>
                    最后更新时间：{formatDisplayDate(updated_at)}
                  </AppText>
                )}
                <AgreementRichText html={content} width={width - 2 * (space.l + space.xl)} />
              </>
            ) : (
              <Empty title="暂无内容" />
            )
          }
        </Loaded>
      </Card>
    </Screen>
  );
}

/**
 * The padding of `page` is the `space.xl` in the width calculation above, so the two must be
 * changed together.
 */
const styles = StyleSheet.create({
  page: { gap: space.m, padding: space.xl },
  updated: { textAlign: 'right' },
});

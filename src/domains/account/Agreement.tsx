import { apiService } from '../../api/ApiService';
import type { HelpPlatform } from '../../api/help/helpCentre';
import { LoadableContent } from '../../components/page/LoadableContent';
import { EmptyState } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { ArticleSkeleton } from '../../components/page/Skeleton';
import { Article } from '../../components/richText/Article';
import { useScreenData } from '../../hooks/useScreenData';
import { formatDisplayDate } from '../../services/formats/displayDate';
import type { RouteName } from '../../services/navigation/routes';

export const UserAgreement = () => <AgreementPage id="user_agreement" title="用户协议" />;

export const PrivacyPolicy = () => <AgreementPage id="privacy_policy" title="隐私策略" />;

interface Props {
  id: 'user_agreement' | 'privacy_policy' | 'service_terms';
  title: string;
  /** Selects the text for the consumer side or for the business side. */
  platform?: HelpPlatform;
  /** Where the back button leads if there is no previous screen. */
  fallbackRoute?: RouteName;
}

/**
 * If an agreement has no text yet, the server sends null. Wrap the text in an object, because `useScreenData` would
 * treat null as an error here.
 */
async function loadAgreement({ id, platform }: Required<Pick<Props, 'id' | 'platform'>>) {
  const { data, ...response } = await apiService.getUserAgreement(id, platform);
  return { ...response, data: response.success ? { text: data } : undefined };
}

export function AgreementPage({ id, title, platform = 'life', fallbackRoute }: Props) {
  const agreement = useScreenData({ id, platform }, loadAgreement, { loadWhenSignedOut: true, whenEmpty: 'failed' });

  return (
    <Screen background="card" header={<ScreenHeader transparent title={title} fallbackRoute={fallbackRoute} />}>
      <LoadableContent screenData={agreement} skeleton={<ArticleSkeleton />}>
        {({ text }) =>
          text?.content ? (
            <Article
              title={text.title || title}
              note={text.updated_at && `最后更新时间：${formatDisplayDate(text.updated_at)}`}
              html={text.content}
            />
          ) : (
            <EmptyState title="暂无内容" />
          )
        }
      </LoadableContent>
    </Screen>
  );
}

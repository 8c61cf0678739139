import { apiService } from '../../api/ApiService';
import { readText, trimmed } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { LoadedContent } from '../../components/page/LoadedContent';
import { EmptyState, ErrorState } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { ArticleSkeleton } from '../../components/page/Skeleton';
import { ProductDetailRichText } from '../../components/richText/ProductDetailRichText';
import { space } from '../../components/tokens';
import { useScreenData } from '../../hooks/useScreenData';
import { useScreenSize } from '../../hooks/useScreenSize';
import { useParams } from '../../services/navigation/useParams';

/** An article about a campaign, opened by its key from a banner. */
export function MarketingPromo() {
  const { slug } = useParams('MarketingPromo');
  const key = trimmed(slug).toLowerCase();
  return key ? (
    <Promotion name={key} />
  ) : (
    <Screen background="card" header={<ScreenHeader transparent title="活动详情" />}>
      <ErrorState title="缺少页面参数" />
    </Screen>
  );
}

function Promotion({ name }: { name: string }) {
  const { width } = useScreenSize();
  const page = useScreenData(name, apiService.getMarketingPromoPage, { loadWhenSignedOut: true, whenEmpty: 'failed' });
  const title = readText(page.data?.title);
  const isComing = !page.data && !page.failure;
  return (
    <Screen background="card" header={<ScreenHeader transparent title={title || (isComing ? '' : '活动详情')} />}>
      <LoadedContent screenData={page} skeleton={<ArticleSkeleton />}>
        {({ content_html }) => (
          <>
            {title !== '' && (
              <AppText kind="display" accessibilityRole="header">
                {title}
              </AppText>
            )}
            {trimmed(content_html) ? (
              <ProductDetailRichText
                surface="plain"
                html={content_html}
                contentWidth={Math.max(0, width - 2 * space.l)}
              />
            ) : (
              <EmptyState drawing="tea" title="暂无正文" />
            )}
          </>
        )}
      </LoadedContent>
    </Screen>
  );
}

/*
 * Turns the route's `slug` into a normalized key and shows the campaign page loaded for it.
 * Without a usable key it shows an error and requests nothing. The loading sits in a separate
 * component, so that its hook only runs once there is a key.
 */
import { apiService } from '../../api/ApiService';
import { readText, trimmed } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { LoadableContent } from '../../components/page/LoadableContent';
import { EmptyState, ErrorState } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { ArticleSkeleton } from '../../components/page/Skeleton';
import { ProductDetailRichText } from '../../components/richText/ProductDetailRichText';
import { space } from '../../components/tokens';
import { useScreenData } from '../../hooks/useScreenData';
import { useScreenSize } from '../../hooks/useScreenSize';
import { useParams } from '../../services/navigation/useParams';

/** Shows the article of a marketing campaign. Banners open it by the article's key (`slug`). */
export function MarketingPromo() {
  const { slug } = useParams('MarketingPromo');
  // Links that differ only in case or outer spaces open the same page: " Spring-Sale " becomes
  // "spring-sale". A blank `slug` becomes an empty string and leads to the error.
  const key = trimmed(slug).toLowerCase();
  return key ? (
    <PromotionPage name={key} />
  ) : (
    <Screen background="card" header={<ScreenHeader transparent title="活动详情" />}>
      <ErrorState title="缺少页面参数" />
    </Screen>
  );
}

function PromotionPage({ name }: { name: string }) {
  // The rich text gets this width minus the space on both sides. The result is held at 0 or more,
  // so a tiny window can't produce a negative width.
  const { width } = useScreenSize();
  const page = useScreenData(name, apiService.getMarketingPromoPage, { loadWhenSignedOut: true, whenEmpty: 'failed' });
  const title = readText(page.data?.title);
  // While loading, the header stays blank, so the general title doesn't flash up before the real
  // one. It appears only if loading failed or the page has no title.
  const isLoading = !page.data && !page.failure;
  return (
    <Screen background="card" header={<ScreenHeader transparent title={title || (isLoading ? '' : '活动详情')} />}>
      <LoadableContent screenData={page} skeleton={<ArticleSkeleton />}>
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
      </LoadableContent>
    </Screen>
  );
}

import type { RecommendBanner } from '../../api/base/home';
import { trimmed } from '../../api/core/fields';
import { openLinkFromServer } from '../../platform/otherApps/links';
import type { ShopHomeIcon } from '../../services/home/homeEntries';
import { openRoute, openRouteByName } from '../../services/navigation/openRoute';
import { getScreenTitle } from '../../services/navigation/screenTitles';

const TABS = ['Home', 'Video', 'Talent', 'Message', 'Profile'];

/**
 * Returns the title of the page that a banner opens, or undefined if it is unknown. Screen readers read it out, because
 * banners have no title of their own.
 */
export function getBannerTargetTitle({ app_link_target, app_link_params }: RecommendBanner): string | undefined {
  const { screen, plateName, title } = (app_link_params ?? {}) as Record<string, unknown>;
  return (
    trimmed(plateName) || trimmed(title) || getScreenTitle(trimmed(screen)) || getScreenTitle(trimmed(app_link_target))
  );
}

export function openRecommendBanner(banner: RecommendBanner): void {
  const target = trimmed(banner.app_link_target);
  if (target) return openAppTarget(target, banner.app_link_params);
  const link = trimmed(banner.external_link) || trimmed(banner.click_value);
  const isLink = Boolean(trimmed(banner.external_link)) || /^https?:\/\//i.test(link);
  if (isLink) void openLinkFromServer(link);
}

function openAppTarget(target: string, params?: { screen?: unknown; params?: object } | null): void {
  const tab = trimmed(params?.screen);
  if (target === 'MainTabs' && TABS.includes(tab)) openRouteByName('MainTabs', { screen: tab, params: params?.params });
  else openScreen(target, params);
}

/** Tabs can only be opened through the screen `MainTabs`. */
function openScreen(name: string, params?: object | null): void {
  if (TABS.includes(name)) openRouteByName('MainTabs', { screen: name, params: params ?? undefined });
  // Pass a copy: if the icon passed the same object again, the navigation would see no change, and open nothing.
  else openRouteByName(name, params ? { ...params } : undefined);
}

export function openHomeIcon({ key, label, link_type, link_target, link_params }: ShopHomeIcon): void {
  if (!link_type) {
    if (key === 'takeout') openRoute('TakeoutPage');
    else openRoute('PlateListPage', { plateKey: key, plateName: label });
  } else if (!link_target) {
    return;
  } else if (link_type === 'navigation') {
    openScreen(link_target, link_params);
  } else if (link_type === 'internal_web') {
    openRoute('InAppWeb', { url: link_target });
  } else {
    void openLinkFromServer(link_target);
  }
}

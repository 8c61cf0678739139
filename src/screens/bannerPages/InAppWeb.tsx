import { StyleSheet, View } from 'react-native';

import { ErrorState, LoadingState } from '../../components/page/PageState';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { colors } from '../../components/tokens';
import { WebPage } from '../../platform/page/webPage';
import { useParams } from '../../services/navigation/useParams';

/** A page of the web inside the app. "Back" leaves it at once, however far people have gone in it. */
export function InAppWeb() {
  const { url } = useParams('InAppWeb');
  const address = typeof url === 'string' ? url : '';
  return (
    <View style={styles.page}>
      {address !== '' && (
        <>
          <View style={styles.bar}>
            <ScreenHeader transparent />
          </View>
          <View style={styles.web}>
            <WebPage
              address={address}
              placeholder={<LoadingState />}
              renderError={(retry) => (
                <View style={styles.failed}>
                  <ErrorState isOffline message="请检查网络，或稍后重试" onRetry={retry} />
                </View>
              )}
            />
          </View>
        </>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: colors.card },
  bar: { borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: colors.line },
  web: { flex: 1 },
  // Android writes its own words on the page below.
  failed: { flex: 1, backgroundColor: colors.card },
});

import { StyleSheet, View } from 'react-native';

import { ErrorState, LoadingState } from '../../components/page/PageState';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { colors } from '../../components/tokens';
import { WebPage } from '../../platform/page/webPage';
import { useParams } from '../../services/navigation/useParams';

/** Shows a web page inside the app. The back button closes it at once, even if the user has followed links. */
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
  // The background covers Android's own error page, which is below this view.
  failed: { flex: 1, backgroundColor: colors.card },
});

/*
 * Feeds a PagedList with generated rows, to show how it loads, fails, recovers and ends.
 */
import { StyleSheet, View } from 'react-native';

import { PagedList } from '../../components/lists/PagedList';
import { Row, Section } from '../../components/lists/Row';
import { Empty } from '../../components/page/PageState';
import { usePagedList } from '../../hooks/usePagedList';

/**
 * 45 rows in pages of 15 make three pages, so the failure hits the last one.
 */
const TOTAL = 45;
const PAGE_SIZE = 15;

/**
 * Kept outside the component, so the failure happens once per load of the module, even if the list
 * is mounted again.
 */
let hasFailed = false;

/** A long list, whose third page comes only when it is asked for again. */
export function KitList() {
  const list = usePagedList(
    async (page) => {
      await new Promise((resolve) => setTimeout(resolve, 600));
      if (page === 3 && !hasFailed) {
        hasFailed = true;
        return { success: false, message: '网络连接失败，请检查网络设置' };
      }
      // The numbering continues across pages: page 2 starts with (2 - 1) * 15 + 0 + 1 = 16. This
      // keeps the names unique, as keyOf requires.
      const rows = Array.from({ length: PAGE_SIZE }, (_, index) => ({
        name: `第 ${(page - 1) * PAGE_SIZE + index + 1} 家店`,
      }));
      return { success: true, data: { list: rows, total: TOTAL, page, pageSize: PAGE_SIZE } };
    },
    { keyOf: ({ name }) => name, guests: true },
  );
  return (
    <View style={styles.frame}>
      <PagedList
        list={list}
        keyOf={({ name }) => name}
        empty={<Empty drawing="closedStreet" title="暂无店铺" />}
        renderItem={({ item }) => (
          <Section>
            <Row icon="xdianpu" label={item.name} />
          </Section>
        )}
      />
    </View>
  );
}

const styles = StyleSheet.create({ frame: { height: 420 } });

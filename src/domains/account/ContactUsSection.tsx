/*
 * Lists the phone, e-mail and website of the customer service, loaded for one platform and kept in
 * a single state value, so that the rows become pressable at the same moment.
 */
import { useEffect, useState } from 'react';

import type { HelpPlatform } from '../../api/help/helpCentre';
import { ListRow, Section } from '../../components/lists/ListRow';
import { LoadableText } from '../../components/page/LoadableText';
import { openLink } from '../../platform/otherApps/links';
import { ensureUrlScheme, fetchContactInfo, removeUrlScheme, type ContactInfo } from './contactInfo';

/**
 * Shows how to reach the customer service. All rows are there before the data arrives, so that the layout doesn't
 * shift.
 */
export function ContactUsSection({ platform }: { platform: HelpPlatform }) {
  const [contactInfo, setContactInfo] = useState<ContactInfo>();
  // Runs after the first render and again when `platform` changes. Until the promise resolves,
  // `contactInfo` is undefined and the rows have no text.
  useEffect(() => void fetchContactInfo(platform).then(setContactInfo), [platform]);

  const getRowProps = (text: string | undefined, link: string) => ({
    note: (
      <LoadableText kind="small" color="textSoft">
        {text}
      </LoadableText>
    ),
    onPress: contactInfo && (() => void openLink(link)),
  });
  // While loading, `website` is undefined, which differs from '', so its row is shown. Once
  // loaded, an empty value removes the row, and other values are shown without their scheme but
  // opened with one.
  const { phone, email, website } = contactInfo ?? {};
  return (
    <Section title="联系我们">
      <ListRow icon="xkefu" label="客服热线" {...getRowProps(phone, `tel:${phone}`)} />
      <ListRow icon="xyouxiang" label="邮箱" {...getRowProps(email, `mailto:${email}`)} />
      {website !== '' && (
        <ListRow
          icon="globe"
          label="官方网站"
          {...getRowProps(website && removeUrlScheme(website), ensureUrlScheme(website ?? ''))}
        />
      )}
    </Section>
  );
}

/*
 * Shows rows for phone, e-mail and website that open the matching link once `fetchContactInfo` has
 * delivered all three values together.
 */
import { useEffect, useState } from 'react';

import type { HelpPlatform } from '../../api/help/helpCentre';
import { ListRow, Section } from '../../components/lists/ListRow';
import { LoadableText } from '../../components/page/LoadableText';
import { openLink } from '../../platform/otherApps/links';
import { fetchContactInfo, websiteAddress, websiteName, type Contacts } from './contacts';

/** The rows stand there before what they lead to is known, so that nothing below them moves. */
export function ContactSection({ platform }: { platform: HelpPlatform }) {
  const [contacts, setContacts] = useState<Contacts>();
  // `void` discards the promise, because an effect may return only a cleanup function or nothing.
  // A new `platform` loads the values again.
  useEffect(() => void fetchContactInfo(platform).then(setContacts), [platform]);

  // Builds the props that the rows share. Before loading ends, `link` can be a text such as
  // `tel:undefined`, but `onPress` is undefined until then, so it can't be opened.
  const contact = (text: string | undefined, link: string) => ({
    note: (
      <LoadableText kind="small" color="textSoft">
        {text}
      </LoadableText>
    ),
    onPress: contacts && (() => void openLink(link)),
  });
  const { phone, email, website } = contacts ?? {};
  return (
    <Section title="联系我们">
      <ListRow icon="xkefu" label="客服热线" {...contact(phone, `tel:${phone}`)} />
      <ListRow icon="xyouxiang" label="邮箱" {...contact(email, `mailto:${email}`)} />
      {website !== '' && (
        <ListRow
          icon="globe"
          label="官方网站"
          {...contact(website && websiteName(website), websiteAddress(website ?? ''))}
        />
      )}
    </Section>
  );
}

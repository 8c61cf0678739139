import { useEffect, useState } from 'react';

import type { HelpPlatform } from '../../api/help/helpCentre';
import { Row, Section } from '../../components/lists/Row';
import { Loading } from '../../components/page/PageState';
import { openLink } from '../../platform/otherApps/links';
import { fetchContactInfo, websiteAddress, websiteName, type Contacts } from './contacts';

export function ContactSection({ platform }: { platform: HelpPlatform }) {
  const [contacts, setContacts] = useState<Contacts>();
  useEffect(() => void fetchContactInfo(platform).then(setContacts), [platform]);

  if (!contacts) {
    return (
      <Section title="联系我们">
        <Loading />
      </Section>
    );
  }
  const { phone, email, website } = contacts;
  return (
    <Section title="联系我们">
      <Row icon="xkefu" label="客服热线" note={phone} onPress={() => void openLink(`tel:${phone}`)} />
      <Row icon="xyouxiang" label="邮箱" note={email} onPress={() => void openLink(`mailto:${email}`)} />
      {website && (
        <Row
          icon="globe"
          label="官方网站"
          note={websiteName(website)}
          onPress={() => void openLink(websiteAddress(website))}
        />
      )}
    </Section>
  );
}

import { useEffect, useState } from 'react';

import type { HelpPlatform } from '../../api/help/helpCentre';
import { Row, Section } from '../../components/lists/Row';
import { openLink } from '../../platform/otherApps/links';
import { fetchContactInfo, websiteAddress, websiteName, type Contacts } from './contacts';

const WAITING = '加载中...';

/** The rows stand there before what they lead to is known, so that nothing below them moves. */
export function ContactSection({ platform }: { platform: HelpPlatform }) {
  const [contacts, setContacts] = useState<Contacts>();
  useEffect(() => void fetchContactInfo(platform).then(setContacts), [platform]);

  const leadsTo = (link: string) => (contacts ? () => void openLink(link) : undefined);
  const { phone, email, website } = contacts ?? { phone: WAITING, email: WAITING, website: WAITING };
  return (
    <Section title="联系我们">
      <Row icon="xkefu" label="客服热线" note={phone} onPress={leadsTo(`tel:${phone}`)} />
      <Row icon="xyouxiang" label="邮箱" note={email} onPress={leadsTo(`mailto:${email}`)} />
      {website && (
        <Row
          icon="globe"
          label="官方网站"
          note={contacts ? websiteName(website) : website}
          onPress={leadsTo(websiteAddress(website))}
        />
      )}
    </Section>
  );
}

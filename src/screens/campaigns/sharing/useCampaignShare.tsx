import { useState } from 'react';

import { ShareSheet } from '../../../components/layers/ShareSheet';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { showAlert } from '../../../platform/alerts/dialogs';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { prepareShareSheet, type DrTalentShareOptions, type ShareSheetContent } from './prepareShareSheet';

/** Lets the user share a campaign. The screen must render `sheet`. */
export function useCampaignShare() {
  const navigation = useAppNavigation();
  const { busy: isPreparing, run } = useOneAtATime();
  const [sheetContent, setSheetContent] = useState<ShareSheetContent>();
  const [open, setOpen] = useState(false);

  const presentDrTalentShareChooser = (options: DrTalentShareOptions) =>
    run(async (origin) => {
      try {
        const next = await prepareShareSheet(options);
        // Don't open the sheet if the user has left the screen in the meantime.
        if (!navigation.isFocused()) return;
        setSheetContent(next);
        setOpen(true);
      } catch {
        showAlert({ ...origin, actionName: `分享「${options.headline}」` }, '分享失败', '请稍后重试');
      }
    });

  return {
    isPreparing,
    presentDrTalentShareChooser,
    sheet: sheetContent && <ShareSheet visible={open} onClose={() => setOpen(false)} {...sheetContent} />,
  };
}

import { useEffect } from 'react';
import { useLoad } from '#/components/hooks/useLoad';
import { tellFailure } from '#/components/overlay/tellFailure';
import { PickerRow } from '#/components/picker/PickerItem';
import { useDocumentState } from '#/documents/documentStore';
import { $t } from '#/services/text/intl';
import { posPriceTagSlice, priceTagDraft } from '#/trade/till/priceTag/priceTagDraft';
import { findFormats, type ReportFormatParam } from '#/trade/till/priceTag/priceTagRequestService';
import { pickTemplate, priceTagTemplate } from '#/trade/till/priceTag/templates';

const setTemplate = (template: ReportFormatParam | undefined) =>
  priceTagDraft.dispatch(posPriceTagSlice.actions.setWebTemplate(template));

/** The template of the request. A new request begins with the default template of the branch. */
export function TemplateRow() {
  const chosen = useDocumentState(priceTagDraft, ({ webTemplate }) => webTemplate);
  const { data: offered } = useLoad(() => findFormats('价签打印'), [], {
    onError: tellFailure,
  });
  useEffect(() => {
    if (offered) setTemplate(priceTagTemplate(priceTagDraft.get().webTemplate, offered));
  }, [offered]);

  const choose = async () => {
    const picked = await pickTemplate(chosen);
    if (picked) setTemplate(picked[0]);
  };
  return (
    <PickerRow title={$t({ defaultMessage: '应用模版' })} extra={chosen?.report_name} onPress={() => void choose()} />
  );
}

import { MultiSelect } from '#/components/picker/MultiSelect';
import { Text } from '#/components/text/Text';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { mentions } from '#/services/text/mentions';
import { findFormats, type ReportFormatParam } from '#/trade/till/priceTag/priceTagRequestService';

const SelectTemplate = MultiSelect.create<ReportFormatParam>(() => findFormats('价签打印'), {
  keyExtractor: ({ report_id }) => String(report_id),
  labelExtractor: ({ report_name }) => report_name,
  filter: ({ report_name }, text) => mentions(text, report_name),
  renderItem: ({ report_name, report_memo }) => (
    <Text size="h2" color="dark">
      {report_name}
      {!!report_memo && (
        <Text size="normal" color="grey">
          {`\n${report_memo}`}
        </Text>
      )}
    </Text>
  ),
});

export const StackScreen = defineScreen({
  name: 'retail/pos-price-tag/templates',
  component: SelectTemplate,
  options: { title: $t({ defaultMessage: '选择模版' }) },
});

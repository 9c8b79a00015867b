import { ScrollView } from 'react-native';
import { useLoad } from '#/components/hooks/useLoad';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { choose } from '#/components/overlay/ask';
import { tellFailure } from '#/components/overlay/tellFailure';
import { Loaded } from '#/components/page/Loaded';
import { NoData } from '#/components/page/NoData';
import { useDocumentState } from '#/documents/documentStore';
import { $t } from '#/services/text/intl';
import { cart, chooseTemplate } from '#/trade/wholesale/portal/dealerCart';
import { orderingTemplate } from '#/trade/wholesale/portal/dealerGoods';
import { getClientRequest } from '#/trade/wholesale/wholesaleService';

function useTemplates(onError?: typeof tellFailure) {
  const clientId = useDocumentState(cart, ({ order }) => order.clientFid);
  return useLoad(() => getClientRequest({ clientId }), [clientId], { onError });
}

/** Replaces the goods until the client has chosen an ordering template. */
export const OrderingTemplates = () => (
  <Loaded from={useTemplates()} empty={<NoData text={$t({ defaultMessage: '没有可用的订货模板，请联系商家' })} />}>
    {(templates) => (
      <ScrollView>
        <List renderHeader={$t({ defaultMessage: '请先选择订货模板' })}>
          {templates.map((template) => (
            <ListItem
              key={template.clientRequestTimeFoodId}
              arrow
              title={template.requestTimeName}
              onPress={() => void chooseTemplate(template)}
            />
          ))}
        </List>
      </ScrollView>
    )}
  </Loaded>
);

/** Shows the chosen ordering template, and opens the choice of another one. */
export function TemplateStrip() {
  const { data: templates = [] } = useTemplates(tellFailure);
  const chosen = useDocumentState(cart, ({ order }) => orderingTemplate(order));
  const change = async () => {
    const options = templates.map((template) => ({ label: template.requestTimeName ?? '', value: template }));
    const template = await choose($t({ defaultMessage: '选择订货模板' }), options);
    if (template) await chooseTemplate(template);
  };
  const name = templates.find(({ clientRequestTimeFoodId }) => clientRequestTimeFoodId === chosen)?.requestTimeName;
  return <ListItem title={$t({ defaultMessage: '订货模板' })} extra={name} arrow onPress={() => void change()} />;
}

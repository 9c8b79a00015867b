import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Touchable } from '#/components/button/Touchable';
import { useLoad } from '#/components/hooks/useLoad';
import { ListItem } from '#/components/list/ListItem';
import { Loaded } from '#/components/page/Loaded';
import { NoData } from '#/components/page/NoData';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { font_color_grey, font_size, whitespace, whitespace_lg, whitespace_sm } from '#/components/theme/themeTokens';
import { InfoCard } from '#/documents/InfoCard';
import { CardFlow } from '#/screens/fund/contact/CardFlow';
import { WriteOffCards } from '#/screens/fund/contact/WriteOffCards';
import { useSession } from '#/services/session/session';
import { keepsShops } from '#/services/session/unionUser';
import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';
import type { CardFlowInfo, FundDocument } from '#/trade/fund/contact/contactService';
import { flowsByDay, hasRelated, readRelated, sourcesOf } from '#/trade/fund/contact/documentParts';
import { isSettling } from '#/trade/fund/contact/fundDocument';
import { relatedSections, shortMoney } from '#/trade/fund/contact/relatedDocuments';
import { documentLink } from '#/trade/tiles/documentLink';

/** Shows the documents of a transfer. They are read each time they are opened. */
function Related({ type, id }: { type: string; id: string }) {
  const related = useLoad(() => readRelated(type, id), [type, id]);
  return (
    <Loaded from={related}>
      {(info) =>
        relatedSections(type, info).map(({ title = '', rows }) => (
          <View key={title + rows[0]!.label}>
            {!!title && (
              <Text size="h3" color="dark" fontWeight="bold" style={styles.title}>
                {title}
              </Text>
            )}
            {rows.map(({ label, money, type: kind }) => (
              <ListItem
                key={label}
                onPress={documentLink(kind, label)}
                title={
                  <Text size="h3" color="grey">
                    {label}
                  </Text>
                }
                extra={money === undefined ? undefined : shortMoney(money)}
              />
            ))}
          </View>
        ))
      }
    </Loaded>
  );
}

/** Shows a business document with a link to it and to related documents. */
function Source({ type, id, memo, expands }: { type: string; id: string; memo?: string; expands: boolean }) {
  const [isOpen, setOpen] = useState(false);
  return (
    <View style={styles.source}>
      <ListItem
        onPress={documentLink(type, id)}
        title={
          <Text size="h3" color="grey">
            {inWords(type) || $t({ defaultMessage: '关联单据' })}
          </Text>
        }
        extra={id}
      />
      {memo !== undefined && <ListItem title={$t({ defaultMessage: '备注' })} extra={memo} />}
      {isOpen && <Related type={type} id={id} />}
      {expands && (
        <Touchable aria-expanded={isOpen} onPress={() => setOpen(!isOpen)} style={styles.expand}>
          <Text size="h4" color="grey">
            {isOpen ? $t({ defaultMessage: '点击收起' }) : $t({ defaultMessage: '点击展开' })}
          </Text>
          <Icon name={isOpen ? 'arrow-up' : 'arrow-down'} size={font_size} color={font_color_grey} />
        </Touchable>
      )}
    </View>
  );
}

interface Props {
  document: FundDocument;
  flows: readonly CardFlowInfo[];
}

/** Shows the business documents behind a document of the current account. */
export function DocumentSources({ document, flows }: Props) {
  const mayExpand = useSession(({ unionUser }) => keepsShops(unionUser)) && hasRelated(document);
  const sources = sourcesOf(document);
  const type = document.quick_order_type ?? '';
  const isEmpty = (sources.kind === 'cards' ? flows : sources.documents).length === 0;
  const empty = isEmpty && <NoData text={$t({ defaultMessage: '暂无数据~' })} />;
  return (
    <ScrollView>
      {sources.kind === 'settlement' &&
        sources.documents.map(({ id, order_type, money }) => (
          <InfoCard
            key={id}
            facts={[
              [inWords(order_type), id],
              [$t({ defaultMessage: '本次结算金额' }), shortMoney(money)],
            ]}
          />
        ))}
      {sources.kind === 'cards' &&
        flowsByDay(flows).map((flow) => (
          <CardFlow
            key={flow.bizday}
            document={document}
            flow={flow}
            title={inWords(type)}
            day={flow.bizday}
            isNamed={document.show_business_type === 'CARD'}
          />
        ))}
      {sources.kind === 'documents' &&
        sources.documents.map(({ id, memo }) => (
          <Source key={id} type={type} id={id} memo={memo} expands={mayExpand} />
        ))}
      {/* Receipts and payments refer to the documents that they settle. */}
      {isSettling(document) ? <WriteOffCards id={document.id} empty={empty} /> : empty}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  source: { marginBottom: whitespace },
  title: { paddingHorizontal: whitespace_lg, paddingVertical: whitespace_sm },
  expand: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: whitespace,
    paddingVertical: whitespace_sm,
    backgroundColor: '#fff',
  },
});

import { type ComponentProps, memo, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { OrderFid } from '#/components/goods/OrderFid';
import { Card } from '#/components/page/Card';
import { asText } from '#/components/text/asText';
import { Label } from '#/components/text/Label';
import { orNone } from '#/components/text/orNone';
import { Tag } from '#/components/text/Tag';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';

/** A labelled value of a document. The label ends with "：". */
export type Fact = readonly [label: string, value: ReactNode];

export interface StateTag {
  type: ComponentProps<typeof Label>['type'];
  text: string;
}

export interface DocumentTag {
  type: 'primary' | 'warning';
  text: string;
}

interface Props {
  number: string;
  /** The document takes back another one, or was taken back. */
  isReversed?: boolean;
  /** Short remarks beside the number. */
  tags?: readonly (DocumentTag | false | undefined)[];
  /** Left out where the app doesn't know the document's state. */
  state?: StateTag;
  /** False and undefined entries are left out. */
  facts: readonly (Fact | false | undefined)[];
  memo?: Fact;
  /** The document's name, if it has one. Shown in place of an empty number. */
  heading?: string;
  /** Stands at the left of the card. */
  picture?: ReactNode;
  /** Absent where a press opens nothing. */
  onPress?: () => void;
}

const isFact = (fact: Fact | false | undefined): fact is Fact => !!fact;

interface FactsProps extends Pick<Props, 'facts'> {
  /** How many lines of a value are shown. */
  numberOfLines?: number;
}

export const Facts = ({ facts, numberOfLines }: FactsProps) =>
  facts.filter(isFact).map(([label, value]) => (
    <View key={label} style={styles.fact}>
      <Text size="h4" color="grey" style={styles.label}>
        {label}
      </Text>
      {asText(orNone(value), { size: 'h4', color: 'grey', numberOfLines, style: styles.value })}
    </View>
  ));

/** A saved document in its list. */
export const DocumentRow = memo(function DocumentRow({
  number,
  isReversed,
  tags = [],
  state,
  facts,
  memo: note,
  heading,
  picture,
  onPress,
}: Props) {
  return (
    <Card onPress={onPress}>
      <View style={picture ? styles.beside : undefined}>
        {picture}
        <View style={picture ? styles.rest : undefined}>
          <View style={styles.head}>
            <View style={styles.title}>
              {number || !heading ? (
                <OrderFid color={isReversed ? 'error' : 'dark'} style={styles.number}>
                  {number}
                </OrderFid>
              ) : (
                <Text size="h3" color="primary">
                  {heading}
                </Text>
              )}
              {tags.map(
                (tag) =>
                  tag && (
                    <Tag key={tag.text} type={tag.type}>
                      {tag.text}
                    </Tag>
                  ),
              )}
            </View>
            {state && <Label type={state.type}>{state.text}</Label>}
          </View>
          {!!number && heading && (
            <Text size="h3" color="primary">
              {heading}
            </Text>
          )}
          {/* The names of hundreds of branches would push the other documents away. */}
          <Facts facts={facts} numberOfLines={onPress && 3} />
          {note?.[1] ? (
            <Text size="h4" color="grey" numberOfLines={2} style={styles.note}>
              {note[0]}
              {note[1]}
            </Text>
          ) : null}
        </View>
      </View>
    </Card>
  );
});

const styles = StyleSheet.create({
  beside: { flexDirection: 'row', gap: whitespace },
  rest: { flex: 1 },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', marginBottom: whitespace_xs },
  title: { flexShrink: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: whitespace_xs },
  number: { flexShrink: 1 },
  fact: { flexDirection: 'row', marginTop: whitespace_xs },
  label: { flexShrink: 0 },
  value: { flexShrink: 1 },
  note: { marginTop: whitespace_xs },
});

import { useState } from 'react';
import { ScrollView } from 'react-native';
import { ButtonGroup } from '#/components/button/ButtonGroup';
import { Header } from '#/components/header/Header';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { ModalView } from '#/components/overlay/ModalView';
import { askAbove } from '#/components/overlay/overlayHost';
import { Popup } from '#/components/overlay/Popup';
import { Page } from '#/components/page/Page';
import { $t } from '#/services/text/intl';

interface Props {
  /** What the goods have in common. */
  message: string;
  names: readonly string[];
  onAnswer: (yes: boolean) => void;
  onClosed: () => void;
}

const Names = ({ names }: Pick<Props, 'names'>) => names.map((name, index) => <ListItem key={index} title={name} />);

function useAnswer({ onAnswer }: Pick<Props, 'onAnswer'>) {
  const [isOpen, setOpen] = useState(true);
  const answer = (yes: boolean) => {
    if (!isOpen) return;
    setOpen(false);
    onAnswer(yes);
  };
  const actions = [
    { text: $t({ defaultMessage: '取消' }), type: 'warning', onPress: () => answer(false) },
    { text: $t({ defaultMessage: '确定' }), type: 'primary', onPress: () => answer(true) },
  ];
  return { isOpen, answer, actions };
}

/** A whole page, as the user must read all names before the document goes on. */
function GoodsPage({ message, names, onClosed, ...rest }: Props) {
  const { isOpen, answer, actions } = useAnswer(rest);
  return (
    <ModalView
      animationType="none"
      visible={isOpen}
      maskClosable={false}
      onBack={() => answer(false)}
      onAnimationEnd={(opened) => opened || onClosed()}
      aria-label={message}
    >
      {() => (
        <Page>
          <Header.InternalHeader title={$t({ defaultMessage: '提示' })} />
          <ScrollView>
            <List renderHeader={message}>
              <Names names={names} />
            </List>
          </ScrollView>
          <ButtonGroup actions={actions} />
        </Page>
      )}
    </ModalView>
  );
}

function GoodsSheet({ message, names, onClosed, ...rest }: Props) {
  const { isOpen, answer, actions } = useAnswer(rest);
  return (
    <Popup
      title={message}
      visible={isOpen}
      onClose={() => answer(false)}
      onAnimationEnd={(opened) => opened || onClosed()}
      footer={<ButtonGroup actions={actions} />}
    >
      <Names names={names} />
    </Popup>
  );
}

const ask =
  (Question: (props: Props) => React.ReactNode) =>
  (message: string, names: readonly string[]): Promise<boolean> =>
    askAbove((asked) => <Question message={message} names={names} {...asked} />);

/** Asks on a page of its own whether to go on with these goods. */
export const askAboutGoods = ask(GoodsPage);
/** Asks in a sheet whether to go on with these goods. A press beside the sheet closes it. */
export const confirmGoods = ask(GoodsSheet);

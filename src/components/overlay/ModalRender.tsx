import { type ReactNode, type Ref, useImperativeHandle, useState } from 'react';
import { Animated, Image, type ImageSourcePropType, ScrollView, StyleSheet, View } from 'react-native';
import { ButtonGroup } from '#/components/button/ButtonGroup';
import { appearing, ModalView } from '#/components/overlay/ModalView';
import { Text, type TextColor } from '#/components/text/Text';
import { scaleFont, scaleSize } from '#/components/theme/sizeScale';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';
import warning from '#assets/img/modal-warning.png';

export interface ModalAction {
  /** The label, also used as the key. It must be unique in its dialog. */
  text: string;
  /** The colour of the label. The first of several is grey unless given, the others are green. */
  type?: TextColor;
  onPress?: () => void;
  /** Called first. False keeps the dialog open and skips `onPress`. */
  beforeClose?: () => boolean;
}

export interface ModalHandle {
  close: () => void;
  onClose: () => void;
}

export interface ModalProps {
  ref?: Ref<ModalHandle>;
  title?: string;
  content?: ReactNode;
  actions?: ModalAction[];
  /** The picture above the box. */
  avatar?: ImageSourcePropType;
  /** Without it the dialog opens on mount and closes after a press. */
  visible?: boolean;
  onClose?: () => void;
  maskClosable?: boolean;
  /** Called on the back key, and on Escape, when the mask can't be pressed. Without it they do nothing then. */
  onBack?: () => void;
  /** Shows the whole of a long text in a scrolling area of this height, in points. */
  autoScrollHeight?: number;
  onAnimationEnd?: (opened: boolean) => void;
}

/** The dialog closes even when its action fails. */
function act({ onPress }: ModalAction, close: () => void): void {
  try {
    onPress?.();
  } finally {
    close();
  }
}

export function ModalRender({
  ref,
  title,
  content,
  actions = [],
  avatar = warning,
  visible,
  onClose,
  maskClosable = true,
  onBack,
  autoScrollHeight,
  onAnimationEnd,
}: ModalProps) {
  const [open, setOpen] = useState(true);
  const shown = visible ?? open;

  const close = () => {
    if (!shown) return;
    onClose?.();
    setOpen(false);
  };
  const press = (action: ModalAction) => {
    if (shown && action.beforeClose?.() !== false) act(action, close);
  };
  useImperativeHandle(ref, () => ({ close, onClose: close }));

  const offered = actions.length ? actions : [{ text: $t({ defaultMessage: '确定' }) }];
  const buttons = offered.map((action, index) => ({
    text: action.text,
    type: action.type ?? (offered.length > 1 && index === 0 ? 'grey' : 'primary'),
    onPress: () => press(action),
  }));
  const plain = typeof content === 'string' || typeof content === 'number';

  return (
    <ModalView
      visible={shown}
      onClose={close}
      maskClosable={maskClosable}
      onBack={onBack}
      onAnimationEnd={onAnimationEnd}
      role="alertdialog"
      aria-label={[title, plain && content].filter(Boolean).join(' ')}
    >
      {(value) => (
        <View style={styles.centre}>
          <Animated.View style={[styles.dialog, appearing(value)]}>
            <Image source={avatar} style={styles.avatar} />
            <View style={styles.box}>
              <View style={styles.body}>
                {title ? (
                  <Text size={scaleFont(36)} color="dark" fontWeight="bold" style={styles.title}>
                    {title}
                  </Text>
                ) : null}
                <View style={styles.content}>
                  {plain ? <Message height={autoScrollHeight}>{content}</Message> : content}
                </View>
              </View>
              <ButtonGroup actions={buttons} />
            </View>
          </Animated.View>
        </View>
      )}
    </ModalView>
  );
}

/** The height of a line, in design units. */
const LINE = 42;
/** The half line shows that the text goes on. */
const MOST_LINES = 8.5;

/** Long texts scroll, as what they name last matters as much as the first. */
const Message = ({ height, children }: { height?: number; children: string | number }) => (
  <ScrollView style={height ? { height } : styles.message}>
    <Text size="h3" color="grey" lineHeight={scaleFont(LINE)}>
      {children}
    </Text>
  </ScrollView>
);

const PICTURE = scaleSize(125);
const RISE = scaleSize(76);

const styles = StyleSheet.create({
  centre: { flex: 1, alignItems: 'center', justifyContent: 'center', pointerEvents: 'box-none' },
  dialog: { width: scaleSize(560), bottom: RISE, pointerEvents: 'box-none' },
  avatar: { width: PICTURE, height: PICTURE, alignSelf: 'center', zIndex: 1, marginBottom: RISE - PICTURE },
  box: { backgroundColor: '#fff', borderRadius: scaleSize(20), overflow: 'hidden' },
  body: { minHeight: scaleSize(219), paddingTop: scaleSize(90), alignItems: 'center' },
  title: { textAlign: 'center', paddingHorizontal: whitespace_lg },
  message: { flexGrow: 0, maxHeight: MOST_LINES * scaleSize(LINE) },
  content: { width: '100%', alignItems: 'center', paddingHorizontal: whitespace_lg, paddingVertical: whitespace },
});

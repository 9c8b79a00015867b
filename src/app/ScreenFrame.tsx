import { useEffect, useLayoutEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { declarationOf, loadScreen, renewApp, screenGate } from '#/app/registry';
import { screens } from '#/app/screens';
import { useFocusOnReturn } from '#/components/header/screenFocus';
import { Page } from '#/components/page/Page';
import { TryAgain } from '#/components/page/TryAgain';
import { processError } from '#/services/diagnostics/crashReport';
import type { ScreenDeclaration, ScreenProps } from '#/services/navigation/screenDefinition';

const registered = new Map(screens.map((screen) => [screen.name, screen]));

const DOUBLE_TAP = 250;

/**
 * Catches the second tap of a double tap that opened this screen or closed the one above it, so that it presses nothing
 * here.
 */
function SecondTap({ navigation }: Pick<ScreenProps, 'navigation'>) {
  const [isOver, setIsOver] = useState(false);
  useEffect(() => {
    const end = () => setIsOver(true);
    let timer = setTimeout(end, DOUBLE_TAP);
    const stop = navigation.addListener('focus', () => {
      clearTimeout(timer);
      setIsOver(false);
      timer = setTimeout(end, DOUBLE_TAP);
    });
    return () => {
      stop();
      clearTimeout(timer);
    };
  }, [navigation]);
  return isOver ? null : <View style={StyleSheet.absoluteFill} />;
}

/** Shows a screen once its module has loaded. */
export function ScreenFrame({ navigation, route }: ScreenProps) {
  const screen = registered.get(route.name)!;
  const [known] = useState(() => declarationOf(screen.name));
  const [arrived, setArrived] = useState<typeof known>();
  const [tries, setTries] = useState(1);
  const [failedTry, setFailedTry] = useState(0);
  useFocusOnReturn(navigation);

  useEffect(() => {
    if (known) return;
    loadScreen(screen).then(setArrived, (error) => {
      processError(error, '页面加载异常', { screen: screen.name });
      setFailedTry(tries);
      if (tries > 1) void renewApp();
    });
  }, [screen, known, tries]);

  // Draws the header again with the options of the module.
  useLayoutEffect(() => {
    if (arrived) navigation.setOptions({});
  }, [arrived, navigation]);

  const declaration = known ?? arrived;
  if (declaration) {
    const Screen = declaration.component as ScreenDeclaration['component'];
    const { Admitted, DraftFence } = screenGate();
    return (
      <DraftFence screen={screen.name} onAnew={() => navigation.popToTop()}>
        <Admitted route={screen.name}>
          <Screen navigation={navigation} route={route} />
        </Admitted>
        <SecondTap navigation={navigation} />
      </DraftFence>
    );
  }
  return failedTry === tries ? <TryAgain onPress={() => setTries(tries + 1)} /> : <Page />;
}

import { NavigationContext } from '@react-navigation/native';
import { useContext, useEffect, useEffectEvent, useRef } from 'react';
import { Vibration } from 'react-native';
import { isCovered } from '#/components/overlay/Layer';
import { removeOverlay } from '#/components/overlay/overlayHost';
import { Toast } from '#/components/overlay/Toast';
import { playSound } from '#/devices/sound/playSound';
import type { Sound } from '#/devices/sound/sounds';
import { deviceEvents } from '#/services/platform/deviceEvents';
import { getSession } from '#/services/session/session';

/** A code read twice by one pull of the trigger counts once. */
const PAUSE = 1000;
/** The part of a scale label that names the goods. */
const GOODS_DIGITS = 7;
const PAUSE_AND_SHAKE = [100, 600, 100, 600];

interface Props {
  /** Gets each code, and beside a shortened one the whole. The next code waits until this has ended. */
  onSuccess: (code: string, whole: string) => unknown;
  /** Scale labels are shortened to the goods that they name. */
  enableBarcodeParams?: boolean;
  /** Also hears codes while another screen lies on top. It has to look for itself whether something covers that one. */
  everywhere?: boolean;
  /** Whether the open dialog asks for a code, or lets codes wait. Any other question is answered first. */
  isAskedFor?: () => boolean;
  /** For an owner that keeps codes in a queue: hands on each one at once, also while the last is being taken. */
  everyCode?: boolean;
}

/** Hands scanned codes to the screen that it stands in. */
export function Scanner({
  onSuccess,
  enableBarcodeParams = false,
  everywhere = false,
  isAskedFor,
  everyCode = false,
}: Props) {
  const navigation = useContext(NavigationContext);
  const last = useRef({ code: -PAUSE, failure: -PAUSE });
  const lastText = useRef('');
  const isBusy = useRef(false);

  const isInFront = () => everywhere || (navigation?.isFocused() ?? true);
  /** False within a second of the last time. */
  const isDue = (kind: 'code' | 'failure') => {
    const now = performance.now();
    if (now - last.current[kind] < PAUSE) return false;
    last.current[kind] = now;
    return true;
  };

  const take = useEffectEvent(async (text: string) => {
    if (!isInFront() || (isBusy.current && !everyCode)) return;
    // Forty products are scanned without a pause, and each of them twice by a trembling hand.
    const isAnother = everyCode && text !== lastText.current;
    if (isAnother) last.current.code = -PAUSE;
    if (!isDue('code')) return;
    lastText.current = text;
    if (!everywhere && isCovered() && !isAskedFor?.()) return void Scanner.error();
    isBusy.current = true;
    try {
      const whole = clean(text);
      await onSuccess(enableBarcodeParams ? goodsPart(whole) : whole, whole);
    } catch (error) {
      console.warn(error);
    } finally {
      isBusy.current = false;
    }
  });
  const complain = useEffectEvent((text: string) => {
    if (!isInFront() || !isDue('failure')) return;
    Toast.info(text);
    void Scanner.error();
  });

  useEffect(() => {
    const stops = [
      deviceEvents.listen('onScanSuccess', (text) => void take(text)),
      deviceEvents.listen('onScanError', (text) => complain(text)),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, []);

  return null;
}

/** Readers put line ends and the sign for "start of text" around a code. */
const clean = (text: string): string => text.trim().replaceAll('\u0002', '');

function goodsPart(code: string): string {
  const preBarcode = getSession().setting.barcodeParams?.preBarcode;
  return preBarcode && code.startsWith(preBarcode) ? code.slice(0, GOODS_DIGITS) : code;
}

async function sound(name: Sound, onPlaying?: () => void): Promise<void> {
  try {
    await playSound(name);
    onPlaying?.();
  } catch (error) {
    console.warn(error);
  }
}

let refusal = 0;

/** The goods were found. What was said of the code before must not stand over them. */
Scanner.success = (onPlaying?: () => void): Promise<void> => {
  removeOverlay(refusal);
  return sound('scanSuccess', onPlaying);
};

/** Nothing was found, or the code was refused. */
Scanner.error = async (onPlaying?: () => void, kind?: 'wtn'): Promise<void> => {
  try {
    Vibration.vibrate(PAUSE_AND_SHAKE);
  } catch (error) {
    console.warn(error);
    return;
  }
  await sound(kind === 'wtn' ? 'scanErrorWtn' : 'scanError', onPlaying);
};

/** Nothing was found, and this is why. */
Scanner.refuse = (why: string): undefined => {
  void Scanner.error();
  refusal = Toast.fail(why);
};

import { useEffect, useEffectEvent } from 'react';
import { Linking } from 'react-native';

type Parameters = Record<string, string>;

/** The parameters as in the address, still escaped. */
export const linkParameters = (address: string): Parameters =>
  Object.fromEntries(
    Array.from(address.replace(/\s/g, '').matchAll(/([^?&=]+)=([^&]+)/g), ([, name, value]) => [name, value]),
  );

/** Reports the parameters of the link that opened the app, and of links opened while the screen is mounted. @public */
export function useOpenUrl(callback: (parameters: Parameters) => void): void {
  const open = useEffectEvent((address: string) => callback(linkParameters(address)));

  useEffect(() => {
    let here = true;
    Linking.getInitialURL().then(
      (address) => {
        if (here && address) open(address);
      },
      () => undefined,
    );
    const subscription = Linking.addEventListener('url', ({ url }) => open(url));
    return () => {
      here = false;
      subscription.remove();
    };
  }, []);
}

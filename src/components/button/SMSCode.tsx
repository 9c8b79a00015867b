import { useEffect, useEffectEvent } from 'react';
import { CodeButton } from '#/components/button/CodeButton';
import { useCountingDown } from '#/components/hooks/useCountingDown';
import { useRequest } from '#/components/hooks/useRequest';
import { sendCheckCode } from '#/services/commonService/resources';

interface Props {
  /** The user's number. */
  userId: string | number;
  phone?: string;
  /** Gets the error instead of the usual dialog. */
  onError?: (error: unknown) => void;
  /** Sends once as soon as the button is shown. */
  autoSend?: boolean;
}

/** Seconds between two codes. */
const WAIT = 180;

/** Sends a check code to a phone. */
export function SMSCode({ userId, phone, onError, autoSend = false }: Props) {
  const [left, setWaiting] = useCountingDown({ initialTime: WAIT });
  const { run: send } = useRequest(
    () => sendCheckCode({ app_user_num: Number(userId), phone: phone ?? '', type: 'Tamblo零售APP' }),
    { onSuccess: () => setWaiting(true), onError },
  );

  const sendAtOnce = useEffectEvent(() => {
    if (autoSend && phone) void send();
  });
  useEffect(() => sendAtOnce(), []);

  return <CodeButton left={left} disabled={left > 0 || !phone} onPress={() => void send()} />;
}

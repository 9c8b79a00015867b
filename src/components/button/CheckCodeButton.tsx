import { useEffect, useEffectEvent, useState } from 'react';
import { SMSCode } from '#/components/button/SMSCode';
import { useRequest } from '#/components/hooks/useRequest';
import { sendCheckCode } from '#/services/user/resources';

interface Props {
  /** The user's number. */
  userId: string | number;
  phone?: string;
  /** Receives the error. Without it a dialog shows the message. */
  onError?: (error: unknown) => void;
  /** Sends a code as soon as the button is shown. */
  autoSend?: boolean;
}

/** Sends a check code to the phone of a back-office user. */
export function CheckCodeButton({ userId, phone, onError, autoSend = false }: Props) {
  const [timing, setTiming] = useState(false);
  const { run: send } = useRequest(
    () => sendCheckCode({ app_user_num: Number(userId), phone: phone ?? '', type: 'Tamblo零售APP' }),
    { onSuccess: () => setTiming(true), onError },
  );

  const sendAtOnce = useEffectEvent(() => {
    if (autoSend && phone) void send();
  });
  useEffect(() => sendAtOnce(), []);

  return <SMSCode disabled={!phone} timing={timing} onTimingEnd={() => setTiming(false)} onClick={() => void send()} />;
}

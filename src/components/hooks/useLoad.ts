import { NavigationContext } from '@react-navigation/native';
import { use, useEffect, useRef, useState } from 'react';
import { memoryKey, recall, remember } from '#/components/hooks/memory';
import { useLatest } from '#/components/hooks/useLatest';
import { useSteady } from '#/components/hooks/useSteady';
import { whenInFront } from '#/components/hooks/whenInFront';

export interface Load<Data> {
  /** The answer to the latest request with the present inputs. Undefined until it has arrived. */
  data: Data | undefined;
  /** Why the last request failed: `data` is then an earlier answer. Absent while another one is running. */
  error: unknown;
  isLoading: boolean;
  /** Repeats the request. `data` stays until the new answer has arrived. */
  reload: () => Promise<void>;
}

interface Options {
  /**
   * Receives the error of the latest request and a function that repeats it, for screens that show it in a dialog.
   * `Loaded` shows it in place.
   */
  onError?: (error: unknown, readAgain: () => unknown) => void;
  /**
   * The name under which answers are kept until the app closes. A known answer is returned at once, and renewed in the
   * background. Only for units, categories, storehouses and branches.
   */
  memory?: string;
}

interface Answer<Data> {
  question: readonly unknown[];
  data?: Data;
  error?: unknown;
}

/**
 * Loads the data of a component, and again whenever one of `inputs` changes, as soon as its screen is the front one. Only
 * the newest request counts, and a reply after the component has closed is ignored. For calls that a press starts use
 * `useRequest`.
 */
export function useLoad<Data>(
  load: () => Promise<Data>,
  inputs: readonly unknown[] = [],
  { memory, onError }: Options = {},
): Load<Data> {
  const question = useSteady(inputs);
  const [answer, setAnswer] = useState<Answer<Data>>();
  const [isAsking, setAsking] = useState(true);
  const newest = useRef<object>(undefined);
  const key = memory && memoryKey(memory, question);

  const ask = async () => {
    const request = {};
    newest.current = request;
    const settle = (change: (known: Answer<Data> | undefined) => Answer<Data>) => {
      if (newest.current !== request) return false;
      setAnswer(change);
      setAsking(false);
      return true;
    };
    setAsking(true);
    setAnswer((known) => known && { question: known.question, data: known.data });
    try {
      const data = await load();
      if (key) remember(key, data);
      settle(() => ({ question, data }));
    } catch (error) {
      const keep = (known: Answer<Data> | undefined) => (known?.question === question ? known.data : undefined);
      if (settle((known) => ({ question, data: keep(known), error }))) onError?.(error, readAgain);
    }
  };
  // A caller may hold the `reload` of an earlier render, which would send old inputs.
  const latest = useLatest(ask);
  const readAgain = () => newest.current && latest.current();
  const navigation = use(NavigationContext);
  useEffect(() => {
    const callOff = whenInFront(navigation, () => latest.current());
    return () => {
      callOff();
      newest.current = undefined;
    };
  }, [question, latest, navigation]);

  const current = answer?.question === question ? answer : undefined;
  return {
    data: current?.data ?? (key ? (recall(key) as Data | undefined) : undefined),
    error: current?.error,
    isLoading: isAsking || !current,
    reload: () => latest.current(),
  };
}

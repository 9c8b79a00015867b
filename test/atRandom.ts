import { seeded } from '#backoffice/seed/random';

export type Random = ReturnType<typeof seeded>;

const { RUNS, SEED = '1' } = process.env;

/**
 * Makes an attempt `usually` so many times, each with other random numbers. The error of a failed one names its seed.
 * For a long run: RUNS=20000 npx jest soldAtRandom. To repeat one attempt: RUNS=1 SEED=815 npx jest soldAtRandom
 */
export async function atRandom(usually: number, attempt: (random: Random) => void | Promise<void>): Promise<void> {
  const first = Number(SEED);
  for (let seed = first; seed < first + Number(RUNS ?? usually); seed += 1) {
    try {
      // Seeds that follow each other would begin with nearly the same numbers.
      await attempt(seeded(seed * 999_983));
    } catch (error) {
      throw new Error(`SEED=${seed}: ${(error as Error).message}`, { cause: error });
    }
  }
}

const ROUNDS = Number(process.env.ROUNDS ?? 7)

/** Repeats all runs in turn, so that a busy machine affects them equally. */
export async function inTurns(...runs: (() => Promise<number>)[]) {
  const results = runs.map((): number[] => [])
  for (let round = 0; round < ROUNDS; round++)
    for (const [at, run] of runs.entries()) results[at].push(await run())
  return results
}

export const median = (values: number[]) => [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)]

/** The median with the range. */
export const inMs = (times: number[]) =>
  `${Math.round(median(times))} ms (${Math.round(Math.min(...times))} to ${Math.round(Math.max(...times))})`

export const inKilobytes = (bytes: number) => `${(bytes / 1024).toFixed(1)} KB`

/** Repeats a single run. */
export const timed = async (run: () => Promise<number>) => inMs((await inTurns(run))[0])

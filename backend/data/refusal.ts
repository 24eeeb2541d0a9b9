/** Thrown by a reply, or by a rule of the data, to answer a call with a failure. */
export class Refusal extends Error {
  constructor(
    message: string,
    readonly code: number | string = 500,
  ) {
    super(message)
  }
}

/** The address of the stand-in back end. */
export const STAND_IN = `http://127.0.0.1:${process.env.PORT ?? 8787}`

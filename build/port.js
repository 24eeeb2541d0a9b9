/** The port of the app with the stand-in back end. */
export const PORT = Number(process.env.PORT ?? 8787)

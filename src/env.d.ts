// Settings are read as `import.meta.env.NAME`, so that the build leaves only their values.
interface ViteTypeOptions {
  strictImportMetaEnv: unknown
}
interface ImportMetaEnv {
  readonly [name: `VITE_${string}`]: string | undefined
}

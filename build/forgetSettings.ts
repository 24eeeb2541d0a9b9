/**
 * Removes the settings of a deployment from the environment, for this process and those it starts. Tests and their
 * builds use the stand-in.
 */
export function forgetSettings() {
  for (const name of Object.keys(process.env)) if (/^(VITE|SHELL)_/.test(name)) delete process.env[name]
}

#!/bin/sh
# Puts the build in `dist` into the folder that nginx.conf serves: `docs/deploy/update.sh`, after `npm run build`.
set -e
site=${1:-/srv/qingheying}

# copied first and then renamed, so that nobody loads half a file
rm -rf "$site/new"
mkdir -p "$site/assets"
cp -R dist "$site/new"
mv -f "$site/new/assets/"* "$site/assets/"
# last, because index.html names the new files
mv -f "$site/new/policy.conf" "$site/new/index.html" "$site/"
rm -r "$site/new"
nginx -s reload

# Earlier files stay: whoever has the app open still loads them, in the middle of a booking. A build adds 3 MB at most.
# Those of this build have the date of today, also if they were there before, so what is older than a year can go.
find "$site/assets" -type f -mtime +365 -exec rm {} +

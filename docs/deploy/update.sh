#!/bin/sh
# Puts the build in `dist` into the folder that nginx.conf serves: `docs/deploy/update.sh`, after `npm run build`.
set -e
site=${1:-/srv/qingheying}

# Earlier files stay: whoever has the app open still loads them, in the middle of a booking. A build adds 3 MB at most.
mkdir -p "$site/assets"
cp -n dist/assets/* "$site/assets/"

# last, and at once, because index.html names the new files
cp dist/index.html "$site/index.html.new"
cp dist/policy.conf "$site/"
mv "$site/index.html.new" "$site/index.html"
nginx -s reload

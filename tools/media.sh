#!/bin/bash
# Makes the fonts, icons and sounds that the game loads, in build/media. A step runs when one of its inputs changed.
set -e
cd "$(dirname "$0")/.."
. tools/set_up.sh
take_turn media
install_npm_packages &
npm=$!
packages=build/npm/node_modules
mkdir -p build/media build/generated

# step SCRIPT INPUT...
step() {
  local seen=build/media/$(basename "$1").seen
  sha1sum "$@" | cmp -s - "$seen" && return
  "$1"
  sha1sum "$@" >"$seen"
}

step tools/sounds.py tools/{recipes,synth,orchestra}.py content/sounds/*.yaml
step tools/music.py tools/{recipes,synth,orchestra}.py content/music/*.yaml
plans=$(find content/plans -name "*.yaml" | sort)
step tools/plans.py tools/land/*.py tools/balance/{campaign,player}.py content/materials/themes/*.yaml content/balance/{campaign,player}.yaml $plans
step tools/chapters.py tools/plans.py tools/land/*.py tools/balance/*.py content/balance/*.yaml content/texts/bosses/*.json content/settings/gear_merge_scale.yaml $plans
step tools/rounds.py tools/{chapters,plans}.py tools/balance/*.py content/balance/*.yaml content/texts/bosses/*.json content/settings/gear_merge_scale.yaml
step tools/modes.py tools/{chapters,plans}.py tools/balance/*.py content/balance/*.yaml content/texts/bosses/*.json content/settings/gear_merge_scale.yaml
step tools/chapter_jumps.py tools/plans.py tools/balance/{campaign,player,rules}.py content/balance/{campaign,gears,player}.yaml content/settings/gear_merge_scale.yaml
step tools/tables.py tools/balance/*.py game/progression/quests/quest_controller.h game/data/{game_resource,profile/carnival_quest}.h content/balance/*.yaml content/settings/{gear_merge_scale,gear_scrap,buildings,map_config}.yaml content/server/*.yaml content/map/modules/*.yaml $plans
step tools/battle_settings.py tools/plans.py tools/balance/rules.py content/balance/{heroes,buildings}.yaml
step tools/sandbox.py tools/plans.py content/settings/buildings.yaml content/monsters/*.yaml content/monsters/slimes/*.yaml

wait $npm
step tools/fonts.py $packages/@fontsource/*/package.json
step tools/icons.py tools/emblems.py content/icons.yaml $packages/@iconify-json/*/package.json

"""Chests, drops, gacha, and what is said of everything a player can own."""
from balance.characters import HERO
from balance.rules import GEAR_SLOTS, RARITIES, Mistake, currency, resources, rules, slug

CURRENCY, CHARACTER, BUILDING, GEAR, CHEST, GACHA = 0, 1, 2, 3, 7, 9
FOUND = RARITIES[:4]  # nothing is found as Mythic
CHEST_OF_SLOT = {"Weapon": 50001, "Armor": 50002, "Helmet": 50003, "Boot": 50004}
SLOT_ICONS = {"Weapon": "weapon", "Helmet": "helmet", "Armor": "armor", "Boot": "boots"}
MAIN, BONUS = 0, 1
CAMPAIGN, RAID = 0, 1  # groups of chests
LEVELS_ALIKE = 10  # drops change every so many levels


class Loot:
    def __init__(self, economy):
        self.economy = economy
        self.plan = rules("loot")

    # ---- chests

    def chests(self):
        return [
            self.chest(group, kind, rarity)
            for group, kind in ((CAMPAIGN, "campaign"), (RAID, "raid"))
            for rarity in range(len(FOUND))
        ]

    def chest(self, group, kind, rarity):
        plan, more = self.plan["chests"], self.plan["chests"]["better"] ** rarity

        def lines(part, rate, amounts):
            return [
                {
                    "Item": currency(name, 1),
                    "Rate": rate,
                    "MinAmount": round(least * more),
                    "MaxAmount": round(most * more),
                    "RewardPartType": part,
                }
                for name, (least, most) in amounts.items()
            ]

        contents = lines(MAIN, 100, plan[kind]["certain"]) + lines(BONUS, 10, plan[kind]["maybe"])
        return {
            "Id": group * 10 + rarity + 1,
            "Name": f"{FOUND[rarity]} {kind.capitalize()} Chest",
            "Rarity": rarity,
            "Group": group,
            "RatioConfigs": contents,
        } | {f"Bonus{number}Rate": weight for number, weight in enumerate(plan["extras"][FOUND[rarity]])}

    def match_drop_chest_configs(self):
        counts, rows = self.plan["raid_chests"], []
        for level in range(1, self.economy.player.plan["castle_levels"][1] + 1):
            least, most = [count for start, count in counts.items() if start <= level][-1]
            rows.append({"level": level, "minDropChest": least, "maxDropChest": most})
        weights = [
            {"Rarity": rarity} | {f"dropRate{chest}Chest": weight for chest, weight in zip(FOUND, weights, strict=True)}
            for rarity, weights in enumerate(self.plan["raid_chest_weights"].values())
        ]
        return {"DropChestRarityConfigs": weights, "DropChestCountConfigs": rows}

    # ---- drops

    def game_drop_config(self, characters):
        bosses = [one for one in characters if one["LevelStats"] and one["Name"] in self.bosses()]
        buildings = [self.drop("building", start) for start in range(1, 51, LEVELS_ALIKE)]
        of_bosses = [
            {"characterId": boss["Id"], "characterName": boss["Name"]} | self.drop("boss", start)
            for boss in bosses
            for start in range(1, 61, LEVELS_ALIKE)
        ]
        return {"BuildingDrops": buildings, "CharacterDrops": of_bosses, "TowerCharacterDrops": of_bosses}

    def bosses(self):
        return {name for name, monster in rules("monsters").items() if monster["role"] == "boss"}

    def drop(self, kind, start):
        """The first item is what drops when a draw finds nothing else."""
        plan, end = self.plan["drops"][kind], start + LEVELS_ALIKE - 1
        coins = self.economy.battle("Coin", (start + end) / 4) / 20

        def item(what, rate, least=1, most=2, **more):  # the game never draws the highest amount itself
            return {"item": what, "rate": round(rate * 100), "minAmount": round(least), "maxAmount": round(most)} | more

        items = [
            item(currency("Coin", 1), plan["coins"], coins, 2 * coins),
            item(currency("Scroll", 1), plan["scrolls"], 1, 4),
            item(currency("Coin", 0), plan["nothing"], isNoting=True),
        ]
        for rarity, weight in plan["gear"].items():
            items += [
                item({"itemCategory": GEAR, "id": chest, "amount": 1}, weight / 4, rarity=RARITIES.index(rarity))
                for chest in CHEST_OF_SLOT.values()
                if weight
            ]
        return {
            "fromLevel": start,
            "toLevel": end,
            "minCountDrop": plan["count"][0],
            "maxCountDrop": plan["count"][1],
            "dropRateItems": items,
        }

    def game_gacha(self):
        rows = []
        for name, box in self.plan["gacha"].items():
            [(rarity, draws)] = box["sure"].items()
            if min(box["chances"]) < 0 or round(sum(box["chances"]), 6) != 100:
                raise Mistake(f'{box.lines["chances"]}: the chances of the {name} Chest are no 100 % together')
            rows.append(
                {"Id": box["id"]}
                | {f"{one}Rate": chance for one, chance in zip(FOUND, box["chances"], strict=True)}
                | {
                    "Description": f"CHEST_{name}_NOTE",
                    "GuaranteeRarity": RARITIES.index(rarity),
                    "GuaranteeCount": draws,
                    "GuaranteeDescription": f"CHEST_{name}_SURE",
                }
            )
        return rows

    # ---- all there is to own

    def game_assets(self, characters, buildings, gears):
        return [
            *self.currencies(characters),
            *self.gear_chests(),
            *(
                self.asset(CHARACTER, one["Id"], one["Name"], one["PrefabKey"], one["InitialRarity"])
                for one in characters
                if one["CharacterType"] == HERO
            ),
            *(self.asset(BUILDING, one["Id"], one["Name"], "build", 0) for one in buildings),
            *(
                self.asset(GEAR, one["id"], one["name"], one["iconName"], one["initialRarity"])
                | {"Gachable": True}
                for one in gears["gears"]
            ),
        ]

    def currencies(self, characters):
        for name, one in rules("currencies").items():
            yield self.asset(CURRENCY, one["id"], name, one["icon"], RARITIES.index(one["rarity"]))
        for hero in characters:
            if hero["CharacterType"] == HERO:
                name = f"{hero['Name']} Shard"
                yield self.asset(
                    CURRENCY,
                    10000 + hero["Id"],
                    name,
                    f"shard_{hero['Slug']}",
                    hero["InitialRarity"],
                )

    def gear_chests(self):
        icons = ["chest", "chest_rare", "chest_epic", "chest_legendary"]
        yield self.asset(CURRENCY, 50000, "Gear Chest", "chest", 0)
        for slot, chest in CHEST_OF_SLOT.items():
            icon = f"chest_{SLOT_ICONS[slot]}_common"
            yield self.asset(CURRENCY, chest, f"{slot} Chest", icon, 0)
        for rarity, name in enumerate(FOUND):
            yield self.asset(CURRENCY, 50011 + rarity, f"{name} Gear Chest", icons[rarity], rarity)
            for slot, number in GEAR_SLOTS.items():
                yield self.asset(
                    CURRENCY,
                    50001 + 100 * number + rarity,
                    f"{name} {slot} Chest",
                    f"chest_{SLOT_ICONS[slot]}_{name.lower()}",
                    rarity,
                )

    def asset(self, category, number, name, icon, rarity):
        return {
            "ItemCategory": category,
            "IId": number,
            "Name": slug(name),
            "IconName": icon,
            "AnalyticName": name,
            "AnalyticRarity": rarity,
        }

    def tutorial(self):
        return resources(self.plan["tutorial"])

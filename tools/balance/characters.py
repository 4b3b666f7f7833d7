"""Heroes and monsters."""
from balance.rules import RARITIES, names_in, number_of, rules, slug, upper

CLASSES = ["Knight", "Mage", "Ranger", "Rogue", "Fighter"]
EFFECTS = ["None", "Stun", "Knockback", "Burn", "Freeze", "Slow", "Root", "Poison", "Sprout"]
ACTIVE_1, ACTIVE_2, PASSIVE, ULTIMATE = 1, 2, 0, 3
HERO, CREEP = 1, 2
MONSTER_LEVELS = 60  # two for each chapter


def stat_row(level, role, health, damage):
    return {
        "Level": level,
        "Hp": round(health),
        "AttackDamage": round(damage, 1) if damage < 100 else round(damage),
        "AttackSpeed": role["attack"],
        "AttackRange": role["range"],
        "CriticalHitChance": role.get("crit", 0.05),
        "CriticalDamageMultilier": 1.5,
        "DodgeChance": role.get("dodge", 0),
        "MovementSpeed": role["speed"],
        "AttackProjectileSpeed": role.get("shot", 12),
        "ItemCollectRange": 1.5,
        "DetechRange": max(role["range"] + 2, 5),
        "BlockRate": role.get("block", 0),
        "AttackPower": round(damage / role["attack"]),
        "HpPower": round(health),
    }


def without_defaults(row):
    return {key: value for key, value in row.items() if value != 0}


class Characters:
    def __init__(self, player, campaign):
        self.player = player
        self.campaign = campaign
        self.roles = rules("roles")
        self.cards = names_in("cards")

    def table(self):
        table = [self.hero(name, hero) for name, hero in rules("heroes").items()]
        table += [self.monster(name, monster) for name, monster in rules("monsters").items()]
        return sorted(table, key=lambda one: one["Id"])

    def hero(self, name, hero):
        role = self.roles["heroes"][hero["role"]]
        base = self.player.plan["hero"]
        levels = range(1, self.player.plan["hero_levels"][1] + 1)
        stats = [
            stat_row(
                level,
                role,
                base["health"] * role["health"] * self.player.hero_growth(level),
                base["damage"] * role["damage"] * self.player.hero_growth(level),
            )
            for level in levels
        ]
        return {
            "Id": hero["id"],
            "Name": name,
            "Slug": slug(name),
            "PrefabKey": f"heroes/{slug(name)}",
            "InitialRarity": number_of(hero["rarity"], RARITIES),
            "CharacterType": HERO,
            "CharacterClasses": [number_of(one, CLASSES) for one in hero["classes"]],
            "LevelStats": [without_defaults(row) for row in stats],
            "StarStats": [{"Star": star} for star in range(1, 6)],
            "RarityStats": [{"Rarity": rarity} for rarity in range(len(RARITIES))],
            "Skills": self.skills(hero),
            "IncreasePower": 5,
            "IncreaseEffectiveHP": 0,  # a blow's damage weighs as much as five of health
        } | {f"LimitBreak{step}SkillSlug": self.cards[card] for step, card in enumerate(hero["limit_breaks"], 1)}

    def skills(self, hero):
        kinds = [ACTIVE_1, ACTIVE_2, PASSIVE, ULTIMATE]
        table = []
        for position, (name, skill) in enumerate(hero["skills"].items()):
            level = {"level": 1, "heroLevelUnlock": 1} | skill
            if "effects" in skill:
                level["effects"] = [number_of(one, EFFECTS) for one in skill["effects"]]
            table.append(
                {
                    "Name": name,
                    "InternalCharacterSkillId": hero["id"] * 10 + position,
                    "SkillType": kinds[position],
                    "Levels": [upper(level)],
                }
            )
        return table

    def monster(self, name, monster):
        role = self.roles["monsters"][monster["role"]] | monster
        rows = []
        for level in range(1, MONSTER_LEVELS + 1):
            chapter = (level - 1) / 2
            foes = self.player.squad(chapter) if monster["role"] in ("elite", "boss") else 1
            health = self.player.strength(chapter, "damage") * role["dies"] * foes
            damage = self.player.strength(chapter, "health") / role["kills"]
            rows.append(without_defaults(stat_row(level, role, health, damage)))
        return {
            "Id": monster["id"],
            "Name": name,
            "Slug": slug(name),
            "PrefabKey": f"monsters/{slug(name)}",
            "CharacterType": CREEP,
            "LevelStats": rows,
            "ExpDrop": role["exp"],
            "CreepThemeIds": self.campaign.themes_of(name),
        }

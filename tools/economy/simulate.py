#!/usr/bin/env python3
"""How three players fare over a hundred days: tools/economy/simulate.py [CHECKOUT] [--runs N]

Reads the tables of the checkout. Change a price, run it again: each player's holdings, crew and purchases
come out, and below them what is wrong with the balance.
What isn't in a table (how long a survey takes, what crew wins where) was measured with ./world --play."""
import json
import os
import random
import sys
from collections import Counter, defaultdict

DAYS, SHOWN = 100, (1, 7, 30, 60, 100)
COIN, BREAD, MEDAL, LAMP = 'Item_02_coin', 'Item_03_bread', 'Item_06_medal', 'Item_09_ticket'
DIAMOND, SHARE, WHEEL, PUMPKIN = 'Item_00_free_dia', 'Item_04_share_ticket', 'Item_13_wheel_ticket', 'Item_13_pumpkin'
START_CREW, START_THINGS = ['CH_MossHare', 'CH_ReedPiper'], ['OR_PaperLantern', 'OR_TinKettle']
KNIGHT, TWIN, POLISH, GLUE = 'CH_StrawKnight', 'CH_ClayTwin', 'OR_PolishTin', 'OR_GluePot'

# ---- Tables


def key_of(row):
    return next((row[k] for k in ('Id', 'Key') if k in row), None) or next(v for k, v in row.items() if k.endswith('Id'))


class Tables:
    def __init__(self, checkout):
        self.folder = os.path.join(checkout, 'content/master')
        self.known = {}

    def __getattr__(self, name):
        if name not in self.known:
            path = f'{self.folder}/master_{name}.json'
            self.known[name] = {key_of(row): row for row in json.load(open(path))} if os.path.exists(path) else {}
        return self.known[name]


# ---- What was measured: per island of all rounds, of a crew on auto mode
SECONDS = [97, 132, 118, 128, 144, 163, 152, 152, 150, 140, 164, 169, 155, 163, 151, 158, 178, 159, 148, 126, 206, 157, 169, 187,
           146, 143, 171, 153, 150, 173, 188, 212, 217, 203, 199, 210, 160, 174, 207, 196, 205, 180, 221, 209, 216, 224, 204, 233]  # a survey
POINTS = [36, 42, 41, 52, 71, 62, 74, 68, 80, 78, 97, 98, 103, 108, 103, 100, 109, 152, 123, 137, 148, 135, 142, 189,
          118, 142, 133, 140, 184, 154, 147, 140, 156, 176, 158, 219, 253, 149, 160, 150, 285, 346, 161, 177, 186, 159, 182, 291]  # its survey points
SURVEYS = [0, 1, 2, 3, 4, 5, 7, 8, 9, 12, 14, 15, 18, 19, 20, 21, 23, 25, 34, 35, 47, 49, 50, 51,
           55, 56, 63, 64, 65, 66, 68, 69, 70, 72, 73, 75, 84, 85, 86, 95, 102, 103, 104, 107, 108, 111, 113, 114]  # that somebody has behind him when he gets there
PAUSE, DUEL, GIANT, SPARRING = 30, 110, 130, 90  # seconds: between two surveys, and for a fight

# Copies of the first rank that a rank takes: 2 x 3 x 4 ..., and from the fifth on four of one rank.
COPIES = [0, 1, 2, 6, 24, 120, 480, 1920]


def progress_of(copies):
    r = rank_of(copies)
    return r + ((copies - COPIES[r]) / (COPIES[r + 1] - COPIES[r]) if r < 7 else 0)


def rank_of(copies):
    return max(r for r in range(8) if copies >= COPIES[r])


# ---- Tastes
KINDS = {
    'Visitor': {
        'says': 'ten minutes, five days a week; no duels, no films', 'minutes': 10, 'visits': 1, 'days': 5, 'digs': 2,
        'duels': 0, 'giant': 0, 'friends': 0, 'films': False, 'skill': 0.5,
        'coins': ['trade_coin_lamp', 'trade_twin', 'trade_guest!'], 'medals': ['trade_lamp', 'trade_scribe', 'trade_boots!'],
        'pumpkins': ['trade_feast_lamp', 'trade_feast_light'], 'diamonds': 'shells'},
    'Collector': {
        'says': '45 minutes a day; wants everybody and everything', 'minutes': 45, 'visits': 3, 'days': 7, 'digs': 5,
        'duels': 1, 'giant': 1, 'friends': 1, 'films': True, 'skill': 0.6,
        'coins': ['trade_telescope!', 'trade_coin_lamp', 'trade_golden!', 'trade_glue', 'trade_polish'],
        'medals': ['trade_boots!', 'trade_fork!', 'trade_lamp', 'trade_scribe', 'trade_shards'],
        'pumpkins': ['trade_feast_light!', 'trade_feast_cook', 'trade_feast_lamp', 'trade_feast_glue', 'trade_feast_coins'],
        'diamonds': 'shells'},
    'Fighter': {
        'says': 'an hour a day; a strong crew for duels and the giant', 'minutes': 60, 'visits': 3, 'days': 7, 'digs': 3,
        'duels': 3, 'giant': 2, 'friends': 5, 'films': False, 'skill': 0.75,
        'coins': ['trade_twin', 'trade_knight', 'trade_guest!', 'trade_glue', 'trade_polish', 'trade_telescope!', 'trade_coin_lamp'],
        'medals': ['trade_twin_medal', 'trade_boots!', 'trade_lamp', 'trade_fork', 'trade_shards'],
        'pumpkins': ['trade_feast_twin', 'trade_feast_glue', 'trade_feast_light', 'trade_feast_lamp'], 'diamonds': 'baskets'},
}


class Player:
    def __init__(self, tables, kind, seed):
        self.t, self.kind, self.taste, self.dice = tables, kind, KINDS[kind], random.Random(seed)
        self.has = Counter({COIN: 1000, DIAMOND: 100})
        self.crew, self.things = Counter(START_CREW), Counter(START_THINGS)  # copies of the first rank
        self.golden, self.island, self.level, self.exp = 0, 0, 1, 0
        self.days_here, self.surveys, self.miles, self.power_taken = 0, 0, 0, 0
        self.duel_score, self.giant_score, self.feast_score = 0, 0, 0
        self.bought, self.spins, self.shells, self.wishes = Counter(), 0, 0, 0
        self.income, self.spending, self.source, self.log = defaultdict(Counter), defaultdict(Counter), defaultdict(Counter), Counter()
        self.day, self.idle = 0, Counter()
        self.wants = {}

    # Holdings
    def gain(self, what, count, source, state=''):
        if what.startswith('CH_'):
            self.crew[what] += count * COPIES[3 if state == 'VDP_Third_Rank' else 4 if state == 'VDP_Fourth_Rank' else 1]
        elif what.startswith('OR_'):
            self.things[what] += count
            self.golden += count if state == 'VDP_Golden' else 0
        else:
            self.has[what] += count
        self.income[self.day][what] += count
        self.source[what][source] += count

    def pay(self, what, count, purpose):
        if self.has[what] < count:
            return False
        self.has[what] -= count
        self.spending[self.day][what] += count
        self.log[purpose] += 1
        return True

    def reward(self, row, source, suffix=''):
        if row.get(f'RewardItemId{suffix}'):
            self.gain(row[f'RewardItemId{suffix}'], row[f'RewardItemNum{suffix}'], source, row.get(f'RewardVignetteDeliveryParameter{suffix}', ''))

    def draw(self, group, source, times=1):
        rows = [r for r in self.t.stage_drops.values() if r['GroupId'] == group]
        row = self.dice.choices(rows, [r['Weight'] for r in rows])[0]
        self.gain(row['DropItemId'], row['Amount'] * (times if row['DropItemId'] == COIN else 1), source)

    # Surveys
    def survey(self):
        rows = list(self.t.main_dungeon_parameters.values())
        goal = min(self.island, len(rows) - 1)
        at = goal if self.surveys >= SURVEYS[goal] else max(goal - 1, 0)
        if self.island >= len(rows) and self.kind == 'Collector':  # he goes wherever something is missing in the last round
            at = self.dice.randrange(len(rows) - 12, len(rows))
        row = rows[at]
        self.gain(COIN, row['CoinCount'], 'surveys')
        kinds = [b for b in self.t.field_breakables.values() if row['BiomeName'] in json.loads(b['PopBiomeRate'])]
        rates = [json.loads(b['PopBiomeRate'])[row['BiomeName']] for b in kinds]
        for thing in self.dice.choices(kinds, rates, k=int(row['BreakableCount'] * 0.9)):
            if self.dice.random() * 100 < thing['StageDropWeight']:
                self.draw(self.t.stage_drops[thing['StageDropGroupId']]['GroupId'], 'surveys')
        for _ in range(row['DropCountRate']):
            self.draw('SG_Enemy', 'surveys')
        own = 'SG_' + row['MasterEnemyId']
        has_own = any(r['GroupId'] == own for r in self.t.stage_drops.values())
        self.draw(own if has_own else 'SG_Boss', 'surveys', row['BossDropRate'])
        points = POINTS[at] * self.dice.uniform(0.85, 1.25)
        grade = max((g for g in self.t.survey_point_grades.values() if g['SurveyPoint'] <= points), key=lambda g: g['SurveyPoint'])
        self.gain(MEDAL, grade['SurveyMedalNum'], 'surveys')
        if self.dice.random() < 0.35:  # somebody joins, or somebody to train with
            self.join('surveys')
        elif row['Level'] >= 10 and self.dice.random() < 0.4:
            self.gain(TWIN, 1, 'surveys')
        else:
            self.exp += 600 * row['Rank']
            self.source[KNIGHT]['surveys'] += 1
        lacking = row['Level'] + 3 - self.level
        if lacking > 0:
            self.level = min(self.level + min(max(lacking // 2, 1), 5), self.most_level())
        if at == self.island:
            self.island += 1
            for mission in self.t.missions.values():
                if mission.get('TriggerCondition1') == row['Id']:
                    self.mission(mission['Id'], 'missions')
            keeper = self.t.enemies[row['MasterEnemyId']].get('CharacterId')
            if keeper:  # joins whoever is the first to win
                self.crew[keeper] += 1
        self.surveys += 1
        self.miles += row['UseStamina']
        return row['UseStamina'], SECONDS[at] + PAUSE

    def join(self, source, from_shell=False, least=0):
        kinds = [c for c in self.t.characters.values() if c['StageDropWeight'] > 0 and (from_shell or c['Rarity'] < 3) and c['Rarity'] + 1 >= least]
        kind = self.dice.choices(kinds, [c['StageDropWeight'] for c in kinds])[0]
        self.crew[kind['CharacterId']] += COPIES[kind['Rarity'] + 1] if from_shell else 1
        if from_shell and kind['Rarity'] == 3:  # he brings what is his
            own = [o for o in self.t.ornaments.values() if o.get('TriggerCharacterId') == kind['CharacterId']]
            for thing in own:
                self.gain(thing['OrnamentId'], 1, 'shells')

    def shell(self, count=1):
        for i in range(1, count + 1):
            self.shells += 1
            self.wishes += 1
            best = self.wishes >= 100
            self.wishes -= 100 if best else 0
            self.join('shells', True, 4 if best else 3 if i == 10 else 0)

    # Contests
    def league(self, group, score, top=0):
        rows = [r for r in self.t.event_leagues.values() if r['GroupId'] == group and r.get('TopN', 99) >= top]
        step = max(r['RequirePoint'] for r in rows) / 20  # from a place to the next; the twentieth begins the highest league by points
        needs = lambda r: step * (40 - r['TopN']) + 1 if 'TopN' in r else r['RequirePoint']
        return max((r for r in rows if needs(r) <= score), key=needs)

    def duels(self):
        strength = min(0.85, 0.35 + self.taste['skill'] * 0.4 + self.best_rank() * 0.03)
        for _ in range(self.taste['duels']):
            league = self.league('league_strand', self.duel_score, 10)
            if self.dice.random() < strength:
                self.duel_score += 31
                prize = self.t.duel_battle_challenger_rewards[league['Id']]
                self.gain(prize['ItemId'], prize['ItemNum'], 'duels')
                self.wants['duels'] = self.wants.get('duels', 0) + 1
            else:
                self.duel_score = max(0, self.duel_score - league['LosePoint'])
        if self.day % 7 == 0 and self.duel_score:
            for i in '123':
                self.reward(self.league('league_strand', self.duel_score, 10), 'duels', i)
            for mission, times in (('M_duel_3', 3), ('M_duel_8', 8), ('M_duel_15', 15)):
                if self.wants.get('duels', 0) >= times:
                    self.mission(mission, 'duels')
            self.duel_score = self.wants['duels'] = 0

    def mission(self, id, source):
        row = self.t.missions[id]
        self.gain(row['VignetteVariant']['ItemId'], row['RewardItemNum'], source)

    def giant(self):
        damage, left = 0, 4812
        for _ in range(self.taste['giant']):
            if damage >= left:
                break
            damage = min(left, damage + int(900 + 45 * self.level * self.dice.uniform(0.8, 1.2)))
            self.draw('SG_Giant', 'giant')
        self.giant_score += damage // 10
        if damage >= left:
            self.draw('SG_Giant_Fallen', 'giant')
            self.gain(COIN, 1500, 'giant')
            self.gain(MEDAL, 10, 'giant')
            self.giant_score += 100
            self.wants['falls'] = self.wants.get('falls', 0) + 1
        if self.day % 21 == 0 and self.giant_score:
            for i in '123':
                self.reward(self.league('league_giant', self.giant_score, 10), 'giant', i)
            for mission, times in (('M_whale_3', 0), ('M_whale_fall_3', 3), ('M_whale_fall_10', 10)):
                if self.wants.get('falls', 0) >= times:
                    self.mission(mission, 'giant')
            self.giant_score = self.wants['falls'] = 0

    def feast(self, surveys):  # two weeks of three; about a third of the surveys are for pumpkins, the others bring a few
        if self.day % 21 in range(1, 15) and self.island > 5:
            found = int(surveys * (0.35 * 60 + 0.65 * 8) * (1.6 if self.crew['CH_CloudCook'] else 1.2))
            self.gain(PUMPKIN, found, 'feast')
            self.feast_score += found
        if self.day % 21 == 15 and self.feast_score:
            for i in '123':
                self.reward(self.league('league_feast', self.feast_score, 10), 'feast', i)
            for mission, times in (('M_feast_200', 200), ('M_feast_1000', 1000), ('M_feast_3000', 3000)):
                if self.feast_score >= times:
                    self.mission(mission, 'feast')
            self.feast_score = 0

    # Everyday
    def gifts(self):
        self.days_here += 1
        for row in self.t.login_bonus_items.values():
            if row['Days'] == (self.days_here - 1) % 7 + 1:
                self.gain(row['ItemId'], row['ItemNum'], 'coming back')
        self.gain(COIN, 50, 'coming back')
        self.gain(WHEEL, 4, 'wheel')
        if self.taste['films']:
            self.gain(WHEEL, 2, 'wheel')
            self.gain(DIAMOND, 10, 'films')
        for _ in range(self.has.pop(WHEEL, 0)):
            rows = list(self.t.roulette_rewards.values())
            row = self.dice.choices(rows, [r['Weight'] for r in rows])[0]
            self.gain(row['RewardItemId'], row['RewardItemNum'], 'wheel', row.get('VignetteDeliveryParameterId', ''))
        self.shell()  # the free one
        if self.taste['films']:
            self.shell(3)

    def missions(self, surveys):
        for row in self.t.missions.values():
            id, group = row['Id'], row['MissionGroupId']
            done = {'M_Daily_Survey': surveys >= 3}.get(id, True)
            if (group == 'MG_Daily' and done) or (group == 'MG_Week' and self.day % 7 == 0 and (surveys >= 2 or id != 'M_Week_Survey')) or \
                    (group == 'MG_Month' and self.day % 30 == 0):
                self.mission(id, 'missions')
        if self.day <= 7:
            for row in self.t.seven_days_missions.values():
                if row['Day'] == self.day and row.get('VignetteVariant'):
                    self.gain(row['VignetteVariant']['ItemId'], row['RewardItemNum'], 'missions')
        if self.day % 30 == 0:
            for row in self.t.fund_pass_level_rewards.values():
                level = self.t.fund_pass_levels[row['FundPassLevelId']]
                if level['GroupId'] == 'miles' and not row.get('RewardType') and level['Point'] <= self.miles:
                    self.gain(row['RewardItemId'], row['RewardItemNum'], 'miles')
            self.miles = 0

    def book(self):
        for page in self.t.picture_books:
            inside = [c['VignetteItemId'] for c in self.t.picture_book_contents.values() if c['PictureBookId'] == page]
            met = [i for i in inside if self.crew[i] or self.things[i] or self.t.characters.get(i, {}).get('StageDropWeight') == 0]
            if len(met) == len(inside) and page not in self.wants:
                self.wants[page] = self.day
                self.gain(self.t.picture_book_rewards['PBR' + page[2:] + '_100']['VignetteVariant']['ItemId'], 1, 'book')

    def power(self):
        power = sum(rank_of(c) for c in list(self.crew.values()) + list(self.things.values())) + self.surveys
        for row in self.t.fund_pass_level_rewards.values():
            level = self.t.fund_pass_levels[row['FundPassLevelId']]
            if level['GroupId'] == 'power' and not row.get('RewardType') and self.power_taken < level['Point'] <= power:
                self.gain(row['RewardItemId'], row['RewardItemNum'], 'power')
        self.power_taken = max(self.power_taken, power)

    def dig(self):
        self.gain(COIN, 100 + 20 * min(self.island, 12), 'digs')
        self.gain(MEDAL, 2, 'digs')
        rows = [r for r in self.t.stage_drops.values() if r['GroupId'] == 'SG_Ornaments']
        self.gain(self.dice.choices(rows, [r['Weight'] for r in rows])[0]['DropItemId'], 1, 'digs')
        self.join('digs') if self.dice.random() < 0.35 else self.gain(TWIN if self.dice.random() < 0.4 else KNIGHT, 1, 'digs')

    # What he does with it
    def best_rank(self):
        return rank_of(max((c for k, c in self.crew.items() if k not in (KNIGHT, TWIN)), default=1))

    def most_level(self):
        return {r['Rank']: r['Level'] for r in self.t.max_levels.values() if r['Type'] == 0 and r['Rarity'] == 0}[max(self.best_rank(), 1)]

    def train(self):
        favourites = [k for k, _ in self.crew.most_common() if k not in (KNIGHT, TWIN)][:5 if self.kind == 'Fighter' else 12]
        while self.crew[TWIN] and favourites:  # each twin helps whom it brings nearest to the next rank
            who = min(favourites, key=lambda k: COPIES[min(rank_of(self.crew[k]) + 1, 7)] - self.crew[k])
            self.crew[who] += 1
            self.crew[TWIN] -= 1
        self.exp += 600 * self.crew.pop(KNIGHT, 0)
        levels = [r['Exp'] for r in sorted((r for r in LEVEL_ROWS if r['GroupId'] == 'character'), key=lambda r: r['Level'])]
        while self.level < self.most_level():
            cost = 5 * (levels[self.level] - levels[self.level - 1])  # of five friends
            if self.exp < cost or not self.pay(COIN, 5 + cost // 300, 'levels'):
                break
            self.exp -= cost
            self.level += 1
        shelf = [k for k, _ in self.things.most_common() if k not in (POLISH, GLUE)][:5]
        while self.things[GLUE] and shelf:
            who = min(shelf, key=lambda k: COPIES[min(rank_of(self.things[k]) + 1, 7)] - self.things[k])
            self.things[who] += 1
            self.things[GLUE] -= 1
        tins = self.things.pop(POLISH, 0)
        if tins:
            self.pay(COIN, min(self.has[COIN], tins * 3), 'polishing')

    def trade(self, stall, purse, wishes):
        row = self.t.trades[stall]
        if self.day % {1: 30, 2: 7, 3: 1}.get(row.get('TradeResetType'), DAYS + 1) == 1:  # month, week, day
            for good in row['TradeProducts']:
                self.bought[good['TradeId']] = 0
        goods = {g['TradeId']: g for g in row['TradeProducts']}
        for wish in wishes:
            good = goods[wish.rstrip('!')]
            thing = good['TradeProductItems'][0]
            while not good['PurchasableAmount'] or self.bought[good['TradeId']] < good['PurchasableAmount']:
                if not self.pay(purse, good['CostValue'], good['TradeId']):
                    break
                self.bought[good['TradeId']] += 1
                self.gain(thing['ItemId'], thing['ItemNum'], 'stalls', thing.get('VignetteDeliveryParameterId', ''))
            left = not good['PurchasableAmount'] or self.bought[good['TradeId']] < good['PurchasableAmount']
            if wish.endswith('!') and left:
                return  # he saves
        self.idle[purse] += all(g['PurchasableAmount'] and self.bought[g['TradeId']] >= g['PurchasableAmount'] for g in goods.values())

    def spend(self):
        if self.island < 2:
            return
        self.trade('t001', MEDAL, self.taste['medals'])
        self.trade('t002', COIN, self.taste['coins'])
        if self.day % 21 in range(1, 20):
            self.trade('t003', PUMPKIN, self.taste['pumpkins'])
        if self.taste['diamonds'] == 'baskets' and self.day % 7 == 1:
            for ware in self.t.shops['f005']['ShopProducts']:
                if ware['CostType'] == 3 and self.pay(DIAMOND, ware['CostValue'], ware['Id']):
                    for thing in ware['ShopProductItems']:
                        self.gain(thing['ItemId'], thing['ItemNum'], 'stalls', thing.get('VignetteDeliveryParameterId', ''))
        while self.has[LAMP] >= 10:
            self.pay(LAMP, 10, 'ten shells')
            self.shell(10)
        while self.pay(DIAMOND, 500, 'ten shells'):
            self.shell(10)

    def live(self):
        for self.day in range(1, DAYS + 1):
            if (self.day - 1) % 7 < self.taste['days']:
                self.gifts()
                stamina, seconds, surveys = 50 + 100 * self.taste['visits'], self.taste['minutes'] * 60, 0
                stamina += self.has.pop(BREAD, 0)
                if self.island > 4:
                    for count, length in (('duels', DUEL), ('giant', GIANT), ('friends', SPARRING)):
                        seconds -= self.taste[count] * length
                    self.duels()
                    self.giant()
                    for n in range(1, self.taste['friends'] + 1):
                        prize = self.t.friend_battle_challenger_rewards[str(n)]
                        self.gain(prize['ItemId'], prize['ItemNum'], 'friends')
                for _ in range(self.taste['digs'] if self.island > 1 else 0):
                    if stamina >= 125:  # the rest is for surveys
                        stamina -= 25
                        self.miles += 25
                        self.dig()
                while seconds > 0 and stamina >= 12:
                    cost, length = self.survey()
                    stamina, seconds, surveys = stamina - cost, seconds - length, surveys + 1
                self.has[BREAD] += max(0, min(stamina - 100, 300))
                self.feast(surveys)
                self.missions(surveys)
                self.power()
                self.book()
                self.train()
                self.spend()
                self.train()
            yield self.day


def per_day(book, what, first, last):
    return sum(book[d][what] for d in range(first, last + 1)) / (last - first + 1)


def main():
    global LEVEL_ROWS
    arguments = sys.argv[1:]
    runs = int(arguments[arguments.index('--runs') + 1]) if '--runs' in arguments else 10
    checkout = next((a for a in arguments if os.path.isdir(a)), '.')
    tables = Tables(checkout)
    LEVEL_ROWS = json.load(open(os.path.join(checkout, 'content/master/master_level_groups.json')))
    things = [o for o in tables.ornaments.values() if not o['TrainingType']]
    friends = [c for c in tables.characters.values() if c['StageDropWeight'] > 0]
    wrong = []
    for kind, taste in KINDS.items():
        players, shown = [Player(tables, kind, seed) for seed in range(runs)], {}
        for player in players:
            for day in player.live():
                if day in SHOWN:
                    crew = {k: progress_of(c) for k, c in player.crew.items() if k not in (KNIGHT, TWIN) and c}
                    shelf = {k: rank_of(c) for k, c in player.things.items() if k not in (POLISH, GLUE) and c}
                    best = sorted(crew.values(), reverse=True)[:5]
                    shown.setdefault(day, []).append((
                        player.has[COIN], player.has[DIAMOND], player.has[LAMP], player.has[MEDAL], min(player.island, len(SURVEYS)), player.level,
                        len(crew), sum(best) / max(len(best), 1), len(shelf), max(shelf.values(), default=0), player.golden, player.shells))
        print(f'\n{kind}: {taste["says"]}')
        print('  day   coins diamonds lamps medals | islands level | friends of %d  rank of five | things of %d  best rank  golden | shells' % (len(friends), len(things)))
        for day, all_ in shown.items():
            m = [sum(x) / runs for x in zip(*all_)]
            print(f'  {day:3} {m[0]:7.0f} {m[1]:8.0f} {m[2]:5.0f} {m[3]:6.0f} | {m[4]:7.0f} {m[5]:5.0f} | {m[6]:10.0f} {m[7]:13.1f} | {m[8]:12.0f} {m[9]:10.1f} {m[10]:7.1f} | {m[11]:6.0f}')
        print('  a day:   coins in/out     diamonds in/out   medals in/out    lamps in/out')
        for first, last in ((1, 1), (2, 7), (8, 30), (31, 60), (61, 100)):
            cells = []
            for what in (COIN, DIAMOND, MEDAL, LAMP):
                came = sum(per_day(p.income, what, first, last) for p in players) / runs
                went = sum(per_day(p.spending, what, first, last) for p in players) / runs
                cells.append(f'{came:6.{0 if came > 20 else 1}f} /{went:6.{0 if went > 20 else 1}f}')
            print(f'  {first:3}-{last:<3}  ' + '   '.join(cells))
        total = sum((p.log for p in players), Counter())
        print('  spent on: ' + ', '.join(f'{k.replace("trade_", "")} {v / runs:.0f}' for k, v in total.most_common(14)))
        for what, name in ((COIN, 'coins'), (DIAMOND, 'diamonds'), (MEDAL, 'medals')):
            parts = sum((p.source[what] for p in players), Counter())
            sum_ = sum(parts.values()) or 1
            print(f'  {name} from: ' + ', '.join(f'{k} {100 * v / sum_:.0f} %' for k, v in parts.most_common(6)))
        missing = [o['OrnamentId'][3:] for o in things if not players[0].things[o['OrnamentId']]]
        print('  still missing on the last day: ' + (', '.join(missing) or 'nothing'))
        for what, name, weeks in ((COIN, 'coins', 3), (DIAMOND, 'diamonds', 4), (MEDAL, 'medals', 3)):
            hoard, week = shown[100][0][(COIN, DIAMOND, LAMP, MEDAL).index(what)], 7 * per_day(players[0].income, what, 61, 100)
            if hoard > weeks * week:
                wrong.append(f'{kind}: {name} pile up, {hoard} on day 100 with {week:.0f} a week')
            if any(p.idle[what] > 10 for p in players):
                wrong.append(f'{kind}: nothing to buy with {name} on {max(p.idle[what] for p in players)} days')
        last = max(l['Point'] for l in tables.fund_pass_levels.values() if l['GroupId'] == 'power')
        if any(p.power_taken >= last for p in players):
            wrong.append(f'{kind}: nothing is left of the explorer\'s power on day {DAYS}')
        m30, m100 = (sum(x[7] for x in shown[d]) / runs for d in (30, 100))
        if m100 - m30 < 0.3:
            wrong.append(f'{kind}: the crew hardly grows after day 30')
        if sum(x[8] for x in shown[30]) / runs >= len(things):
            wrong.append(f'{kind}: has every thing by day 30')
    print('\nWrong: ' + ('\n       '.join(wrong) if wrong else 'nothing'))


main()

/*
 * Holds the exceptions of the check for what is never met: patterns for the lines that it would
 * otherwise name, each group with the ground for its silence. HasReason in NeverMet.cpp splits
 * every group at its blanks and tries each pattern on the whole line. A single match in any group
 * is enough, so the order of the groups has no meaning. A match also keeps a field out of what
 * FindAnswers gives, even if the server fills it, which is one more cause to take out a name that
 * is no longer needed.
 */
#pragma once

#include <string_view>

// Why the sample world does without something that the client could show. Take a name out when the world has
// it after all.
namespace content {

// One ground for any number of names. Both views point at string literals, which live as long as
// the program, so the table needs no copies and can be constexpr.
struct Reason {
    // Since blanks part the patterns, a blank inside a line has to be caught by a star:
    // "UserItem.ItemType = Map" is matched by "UserItem.ItemType*=*Map". A question mark stands
    // for exactly one character, so "Skill.SequenceValue?" takes "Skill.SequenceValue1" but not
    // "Skill.SequenceValue" or "Skill.SequenceValue12". Where a group runs over several literals,
    // each but the last has to end with a blank, or the last name of one and the first of the next
    // become one pattern that matches neither. Case counts.
    std::string_view names;  // as the check names them, between blanks; a star stands for anything
    // For whoever reads the table: HasReason goes by the names alone, so a change of the words
    // here changes no result.
    std::string_view why;
};

// Three kinds of lines are matched here. "Record.Field" is a field that nothing fills, "Record:
// its table has no rows" is what "SkillGroup:*" stands for, and "Record.Field = Member" is a
// member. A pattern for a field doesn't cover its members, and one with a colon stops matching
// once the table has rows, when its fields are checked one by one. Patterns are tied to both ends:
// "MapResource.*" leaves "OverrideMapResource.X" alone. A member is named with the first field
// that leads to its enumeration, so a pattern may need another field when the order of tables or
// fields changes.
constexpr Reason c_reasons[] = {
    {"UserDungeon.ForceShowDiscoveryFlag", "The map finds a place for what is new, and shows it then."},
    {"*.ReleaseKey *.RemoveAt *.WillRemove *.PopupStartAt *.PopupEndAt FixedLocationQuest.StartAt "
     "FixedSchedule.StartAt Trade.NextResetAt ShopProduct.ClosedAt ShopProduct.AppearPatternEndDate "
     "EventSummary.AggregateStartAt",
     "Everything has been released and stays; events count their results while they are held."},
    {"*.CharacterVariant *.OrnamentVariant *.ItemVariant *.RewardItemType "
     "RouletteCumulativeReward.RewardType *.VignetteDeliveryParameterId "
     "EventLeague.RewardVignetteDeliveryParameter* "
     "ShopProduct.FeatureItemVignetteDeliveryParameterId VignetteDeliveryParameter.ElementType "
     "UserPictureBookReward.ReceivedAt",
     "Rewards are written in one of the ways that there are, and most come as they are found."},
    {"Skill.InitialCooldownTimeCutRate Skill.UnselectableLength Skill.VariableCurveType Skill.FixedValue1 "
     "Skill.SequenceValue? SkillSequenceGroup.EndCheckTriggerId",
     "Skills get ready at the same pace, can be aimed at one's feet, and grow evenly while they are aimed."},
    {"Buff.ChainBuffIds Buff._EvalValue",
     "What a buff does stays the same as long as it lasts, and nothing follows it."},
    {"SkillCharacterMoveBehavior.*Value? SkillCharacterMoveBehavior.*Angle "
     "SkillCharacterMoveBehavior.*RotateTime SkillCharacterMoveBehavior.BuffId?",
     "Whoever moves goes straight to where he was aimed; what he does there strengthens or hurts."},
    {"SkillObjectActionBehavior.Spawn* SkillObjectActionBehavior.MoveOverrideType "
     "SkillObjectActionBehavior.MoveValue? SkillObjectActionBehavior.CollisionValue? "
     "SkillObjectActionBehavior.ActionEffectId3",
     "What is thrown comes out of its owner or lies where he has aimed, and flies by its kind alone."},
    {"SkillObjectActionEffect.DamageCalculateValue? SkillObjectActionEffect.DamageCalculateRefTarget "
     "SkillObjectActionEffect.AddSurveyPoint SkillObjectActionEffect._RemoveBuffCategory "
     "SkillObjectActionEffectFilter.Value?",
     "Blows follow attack and defence, or a share of HP; what heals poison and burns names them."},
    {"SkillAdditionalVisualBehavior.PositionOffset? SkillAdditionalVisualBehavior.AfterDelayTime "
     "SkillBehaviorVisual.VisualizerValue? SkillBehaviorVisual.*CharacterMotion* "
     "SkillBehaviorVisual.UseCharacterUniqueMotion SkillBehaviorVisual.IsHitEffectToCharacter",
     "A toy has one motion for its skill, and the effect lies where the skill strikes."},
    {"CharacterParameter.*SkillGroupId SkillGroup:* TrainingUpdateSkillPostDefaultResponse.Inherited "
     "TrainingUpdateSkillPostDefaultResponse.BaseSkillId LeaderSkill._ExParam "
     "LeaderSkillEffect.ConditionValue "
     "BuffVfx.EndSe",
     "Nobody is taught a skill that isn't his own, and leaders help without conditions."},
    {"MapResource.* *.WallAssetName HardBossQuest.MapSize HardBossQuest.OverrideMapResourceId "
     "HardBossQuest.DefaultSubBiome Wall.DeviationCost FieldObject.Range FieldObject.OffsetPosition "
     "FieldObject.OffsetRotation OverrideMapResource:* BiomeOverrideMapResource:* MapGenerateParam.HideRate "
     "MapGenerateParam.HideParameter MapGenerateParam.GroundFixedPositionRate "
     "MapGenerateParam.DungeonLevel MapGenerateParam.CoinAloneRate MainDungeonParameter.FieldName "
     "MainDungeonParameter.CameraAnimationListName MainDungeonParameter.Seed QuestDungeonParameter.HideRate "
     "QuestDungeonParameter.WallRate QuestDungeonParameter.BreakableAloneRate "
     "QuestDungeonParameter.GimmickRate QuestDungeon.SectionId QuestDungeon.ModelName QuestDungeon.FieldName "
     "QuestDungeon.CameraAnimationListName FriendBattleParam.DungeonStatus FriendBattleParam.PlayLimitTime "
     "FriendBattleParam.FieldName FriendBattleParam.CameraAnimationListName UserDungeon.FieldName "
     "UserDungeon.CameraAnimationListName UserDungeon.DungeonStatus*=*Deleted "
     "UserDungeon.DungeonStatus*=*Selected UserDungeon.FirstBiomeName UserDungeon.LocalizeIdParts "
     "UserDungeon.ShowGlassesCount UserDungeon.WorldMapTagName "
     "EventRotationPvpResumePostDefaultResponse.FloorAssetName "
     "EventRotationPvpResumePostDefaultResponse.WallAssetName "
     "EventRotationPvpStartPostDefaultResponse.FloorAssetName "
     "EventRotationPvpStartPostDefaultResponse.WallAssetName",
     "Floors are drawn by a table's settings; what these would shift or set apart lies right without them."},
    {"*.MainBiomeName *.IsUnregisteredEnemy MapGenerateParam.DynamicIds "
     "Dungeon*PostDefaultResponse.PositionLotteryParameter PositionLotteryParameter.SectionId "
     "EventRaidInfoPostDefaultResponse.Count EventRaidInfoPostDefaultResponse.Progress "
     "FriendListGetDefaultResponse.Progress GachaDrawResult.UserOrnament",
     "The sample server has no cause to give these: everybody is known by sight, places lie where their "
     "island is, and shells hold friends."},
    {"*.DungeonType*=*TravelerQuest",
     "The client has no title, no figure, no sign among the clues and no word at the end for such a quest, "
     "whatever a server sends: a player would sail to a nameless, empty rock."},
    {"EnemyGroup.ObjectLabel EnemyGroup.Rotation EnemyGroup.EnemyDistance EnemyGroup.GimmickId "
     "EnemyGroup.Flags Enemy.ObjectLabel Enemy.TargetType Enemy.OrnamentId EnemyMultiplier* "
     "CharacterParameter.TargetType FieldBreakable.ElementType Gimmick.TriggerParam Gimmick.LayoutTypeString "
     "Gimmick._LayoutParam Gimmick.RangeCreateParam Gimmick.GimmickValue Character.IngameModelScaleType*=*M",
     "Who stands where is drawn by lot, and a script leads whoever is special."},
    {"*Title?? *Text?? LocalizedText.Text",
     "The server sends notices and texts in the player's language, which the client reads by the code."},
    {"QuestActionLogData.ElementType*=*Max PictureBookVignette.ElementType "
     "TutorialStatus.ConfirmedFreeTutorials* TutorialStatus.TutorialFixedLocationQuestId "
     "UserItem.ItemType*=*Map GachaButton.CostType*=*PaidDiamondOnly GachaButton.CostType*=*Ticket "
     "UserActionLog.ShareQuestButtonType*=*limited UserActionLog.ShareQuestButtonType*=*failed "
     "UserActionLog.LogType*=*ClearArea UserActionLog.LogType*=*MaxCharacterLevel "
     "UserActionLog.LogType*=*FriendBattlePlayed UserActionLog.EventId",
     "The server passes on the number that stands in a row, or what the client has told it."},
    {"DeviceLinkPassword*.RegisterStatus DungeonAutoSharePostDefaultResponse.AutoShareableDungeon "
     "DungeonAutoSharePostDefaultResponse.QuestShareResultStatus "
     "DungeonMainEndPostDefaultResponse.AddFormationUserCharacterId "
     "DungeonMainEndPostDefaultResponse.SevenDaysMissionParameter "
     "DungeonResumePostDefaultResponse.ShareTicket DungeonStartPostDefaultResponse.TutorialStatus "
     "TrainingLevelUpPostDefaultResponse.UserFormations TrainingRankUpPostDefaultResponse.UseMoney "
     "TrainingSuperBulkRankUpPostDefaultResponse.UseMoney "
     "TrainingSuperBulkRankUpPostDefaultResponse.IsOpenedPopArea",
     "Nothing of it changes then: whoever stands in a team teaches nobody, ranks cost no coins, a friend "
     "shows one place at a time, and whoever sets out has learnt nothing new."},
    {"TrainingSuperBulkRankUpPostDefaultResponse.AddRank",
     "Many rise at once, and each of them comes with the rank that he has now."},
    {"UserStoreAllowance.Platform MaintenanceInfo.* GameProvisionGetDefaultResponse.UpdateStatus "
     "UserLoginPostDefaultResponse.RecommendAppVersionUpdate "
     "EventRotationPvpInfoPostDefaultResponse.CheatBanStatus UserFriend.LineUserKey "
     "UserFriend.CanSendStamina *LastReceiveExplorerPowerFundPassLevel",
     "One server for one machine has no stores, no cheats and nothing to mend while people play."},
    {"EventDuelBattle:* UserLoginPostDefaultResponse.UnfinishedPlayDuelBattle "
     "UserLoginPostDefaultResponse.ExistsEventSeasonReward EventRotationPvpEndPostDefaultResponse.GroupNo "
     "EventExParam:* EventSpecialCharacter:* EventLocalizeTextReplacement:* WorldMapArea.EventAreaFlag "
     "WorldMapArea.AreaType SecretAreaCondition:* TitleTheme:* "
     "UserReceiveReactionPostDefaultResponse.QuestShareResult "
     "WorldSecretAreaInfoPostDefaultResponse.IsRemoveQuest "
     "WorldSecretAreaInfoPostDefaultResponse.RemoveUserQuestDungeonIds "
     "WorldUpdateQuestInfoGetDefaultResponse.IsRemoveQuest *.RemoveUserDungeons OtherShip.IsNonPlayableUser "
     "UserShip.ShipStatus UserRoulette.UnreadRewards UserFixedLocationQuest.FixedLcationQuestId "
     "UserFixedLocationQuest.UserQuestDungeonId UserFixedLocationQuest.IsClear InviteData.InviteeUserId "
     "FixedScheduleContent.EffectType UserLoginPostDefaultResponse.LotLandmarks",
     "The world holds its duels by seasons, and has other events in place of these."},
    {"Character.ColorFlag Character.GachaLimitedFlag Character.UsePictureBookDescription Ornament.TribeId "
     "Ornament.ColorFlag Ornament.RandomRotationMin Ornament.Flags Ornament.SecretFlag "
     "Ornament.UsePictureBookDescription PictureBook.Category*=*Collabo PictureBook.Category*=*Memorial "
     "PictureBook.Category*=*Special PictureBook.Category*=*Extra PictureBook.BgId "
     "PictureBookVignetteItem.Direction*=*Back PictureBookVignetteItem.Direction*=*RightFront "
     "PictureBookVignetteItem.Direction*=*LeftFront PictureBookVignetteItem.Direction*=*RightBack "
     "PictureBookVignetteItem.Direction*=*LeftBack PictureBookVignetteItem.VignetteColorFlag "
     "ElementOrnament:* VignetteItemDiscoveryData:* UserPictureBook.IsHistory "
     "WorldCheckBadgePostDefaultResponse.PictureBookBadge",
     "Everybody has one page in the book, and is found where the table of exceptions says."},
    {"Mission.CategoryType*=*Destroy Mission.CategoryType*=*Friend Mission.UnlockType "
     "Mission.TriggerCondition2 SevenDaysMission.TriggerCondition2 SevenDaysMissionGroup.IconButtonAssetKey "
     "LoginBonus.LoginBonusType*=*Beginner LoginBonus.LoginBonusType*=*Term "
     "LoginBonus.LoginBonusType*=*Comeback LoginBonus.LogoUrl Landmark.LandmarkType "
     "Landmark.ShowTimeLimitType Landmark.PositionGroupId FixedLocationQuest.IsUnknown "
     "InGameTutorialQuest.PositionY InGameTutorialQuest.UseStamina AreaList.Category "
     "Engagement.EngagementType RouletteReward.TicketId RouletteReward.MinGuaranteedCount "
     "FundPassLevelRewardOverwrite.RewardBuffId UserFundPass.Free2ReceiveRewardIds "
     "UserFundPass.BaseFundPassId Campaign.CampaignType*=*CharacterPopRate "
     "Campaign.CampaignType*=*OrnamentPopRate Reaction.DungeonType Reaction.TargetModelName",
     "Each of these has a usual value, which the sample rows keep."},
    {"GachaButton.PolicyType*=*OneDayLimitStock GachaButton.PolicyType*=*CreateAccount "
     "GachaButton.PolicyType*=*ComeBack GachaButton.PolicyType*=*Area GachaButton.CostId Gacha.Priority "
     "GachaVignetteItem.VignetteItemElement GachaVignetteItem.Direction Gacha.ItemBannerUrl Gacha.LogoUrl "
     "Shop.ShopCategoryType*=*NonePass ShopProduct.ConditionSaleType*=*Comeback "
     "ShopProduct.ConditionSaleType*=*ArrivalArea ShopProduct.ConditionSaleType*=*IncreaseDiamond "
     "ShopProduct.LimitSaleType*=*Minute ShopProduct.LimitSaleType*=*Hour ShopProduct.Section*=*DailyCmPack "
     "ShopProduct.Section*=*Extender ShopProduct.Section*=*MonthlySpecialPack ShopProduct.ConditionSaleValue "
     "ShopProductBanner.BannerType*=*sBannerIcon ShopProductBanner.FrameId ShopProductBanner.GachaName "
     "ShopProductBanner.BannerGroup ShopProduct.BannerGroup ShopProduct.InfoUrl ShopProduct.RecommendGroup "
     "ShopProduct.RecommendPriority ShopProductItem.BadgeType*=*GoodDeal ShopProductItem.GachaName "
     "ShopProductPassItem.ShopProductPassId ShopProductPassItem.GachaName ShopProductPass.IsAdSkipPass "
     "ShopProductPass.IsEternalPass Trade.IsHideWithoutItem TradeProduct.BannerGroup "
     "TradeProductItem.GachaName *.Banners DungeonMainEndPostDefaultResponse.IsAddShop "
     "DungeonMainEndPostDefaultResponse.FixedInGameNotices UserParameter.AdSkipEndAt "
     "EventScore.IconCharacterColorFlag",
     "Wares stand in their order and bring their own pictures."},
};

}  // namespace content

#pragma once

// The names under which the text player is told what to do, and tells of the end.
namespace TalkEvent {

inline constexpr const char* k_play = "Corvala.Play"; // with a DialogueGraph*
inline constexpr const char* k_next = "Corvala.Next";
inline constexpr const char* k_stop = "Corvala.Stop";
inline constexpr const char* k_finished = "Corvala.TalkingFinished";
inline constexpr const char* k_changeLanguage = "Corvala.ChangeLanguage"; // with a std::string
inline constexpr const char* k_optionSelect = "Corvala.OptionSelect";     // with an int
inline constexpr const char* k_optionHover = "Corvala.OptionHover";       // with an int
inline constexpr const char* k_optionUp = "Corvala.OptionUp";
inline constexpr const char* k_optionDown = "Corvala.OptionDown";

} // namespace TalkEvent

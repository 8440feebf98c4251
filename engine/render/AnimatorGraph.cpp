/*
 * Supplies the states that an animator runs through, either read from a JSON file or made from a
 * table of motions. Named() loads a file once, has Check() turn each `when` into terms, and shares
 * the result; Of() writes the terms itself and makes a new graph in each call.
 */
#include "engine/render/AnimatorGraph.h"

#include "engine/core/Register.h"
#include "engine/core/Table.h"
#include "engine/core/World.h"

#include <filesystem>
#include <sstream>

bool AnimatorName::Exists(const std::string& name) {
	return std::filesystem::exists(World::Current().contentFolder + "/animators/" + name + ".json");
}

// Terms and joints take turns, split at blanks, so a comparison must be written without blanks.
// "AnimationState=1 and !isCarrying" gives AnimationState = 1 and isCarrying = 0. Empty text gives
// no terms and counts as right.
bool AnimatorCondition::Read(const std::string& text) {
	std::stringstream words(text);
	std::string joint;
	for (std::string word; words >> word; words >> joint) {
		if (!terms.empty() && joint != "and")
			return false;
		// Starts at 1, so that a leading "!" isn't taken for a comparison.
		const std::size_t end = word.find_first_of("!=<>", 1);
		if (end == word.npos) {
			// Also serves as the number of characters to skip: 1 drops the "!".
			const bool isRefused = word.starts_with('!');
			terms.push_back({word.substr(isRefused), isRefused ? "=" : "!=", 0});
			continue;
		}
		const std::size_t value = word.find_first_not_of("!=<>", end);
		Term term{word.substr(0, end), word.substr(end, value - end), 0};
		if (value == word.npos || !ReadText(word.substr(value), term.value))
			return false;
		// The search above takes in a whole run of signs, so "pace>=2" arrives here as ">=" and is
		// refused.
		if (term.comparison != "=" && term.comparison != "!=" && term.comparison != "<" && term.comparison != ">")
			return false;
		terms.push_back(term);
	}
	return true;
}

// The pointer leads into `states`, so it holds only while the graph lives and the list doesn't
// grow.
const AnimatorState* AnimatorGraph::Find(const std::string& state) const {
	for (const AnimatorState& known : states)
		if (known.name == state)
			return &known;
	return nullptr;
}

// Faults are only logged; the graph stays in use with whatever terms were read.
void AnimatorGraph::Check(const std::string& title) {
	const auto check = [&](const AnimatorState& state, bool isRight, const std::string& fault) {
		if (!isRight)
			LogError("{0}: {1}: {2}", title, state.name, fault);
	};
	for (AnimatorState& state : states) {
		if (state.clip.empty())
			state.clip = state.name;
		check(state, state.condition.Read(state.when), "\"" + state.when + "\" is no condition");
		for (AnimatorChange& change : state.next) {
			check(state, change.condition.Read(change.when), "\"" + change.when + "\" is no condition");
			check(state, Find(change.to), "there is no state " + change.to);
		}
	}
}

std::shared_ptr<const AnimatorGraph> AnimatorGraph::Named(const std::string& graph) {
	static std::map<std::string, std::shared_ptr<AnimatorGraph>> known;
	const std::string file = "animators/" + graph + ".json";
	// The folder is part of the key, so worlds with different content don't share graphs.
	std::shared_ptr<AnimatorGraph>& found = known[World::Current().contentFolder + "/" + file];
	if (!found) {
		found = std::make_shared<AnimatorGraph>();
		found->states = LoadTable<std::vector<AnimatorState>>(file);
		found->Check(file);
	}
	return found;
}

// Makes a state of each motion. If several motions share a name, the parameter of that name chooses among them by number.
std::shared_ptr<const AnimatorGraph> AnimatorGraph::Of(const std::map<std::string, std::vector<MotionName>>& motions) {
	const auto graph = std::make_shared<AnimatorGraph>();
	for (const auto& [name, choices] : motions)
		for (std::size_t i = 0; i < choices.size(); i++) {
			AnimatorState& state = graph->states.emplace_back();
			// Two motions under "fade" become "fade 0" and "fade 1", entered when the parameter is
			// 0 or 1. A single motion keeps the plain name and gets no condition.
			state.name = choices.size() == 1 ? name : Format("{0} {1}", name, i);
			state.clip = choices[i].name;
			if (choices.size() > 1)
				state.condition.terms.push_back({name, "=", float(i)});
		}
	return graph;
}

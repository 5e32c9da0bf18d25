/*
 * Flattens the trees below two models into lists and compares them position by position, writing
 * the result to the error log. With debugOnlyFail set, a match leaves no trace in the log. The
 * models themselves aren't compared, just what lies below them.
 */
#include "game/economy/menus/CheckModelChilds.h"

#include <algorithm>

using namespace engine;

static constexpr const char* EffectMark = "CFXM";

void CheckModelChilds::CollectChildren(std::vector<SceneObject*>& list, const SceneObject* root) {
    for (SceneObject* child : root->Children()) {
        // Skipping happens before the recursion, so everything below an effect is left out too.
        // The mark may stand anywhere in the name but must end the tag.
        if (child->name.Text().find(EffectMark) != std::string::npos || child->tag.ends_with(EffectMark)) continue;
        list.push_back(child);
        CollectChildren(list, child);
    }
}

void CheckModelChilds::CheckModels(const SceneObject* model1, const SceneObject* model2, bool debugOnlyFail) {
    if (!debugOnlyFail) Log::Error("##############################");
    std::vector<SceneObject*> childs1, childs2;
    CollectChildren(childs1, model1);
    CollectChildren(childs2, model2);
    const auto nameOf = [](const std::vector<SceneObject*>& childs, size_t i) {
        return i < childs.size() ? childs[i]->name.Text() : "---";
    };
    std::string report;
    bool isGood = true;
    // Runs to the longer list and fills the shorter with "---". Head, Arm, Leg against Head, Leg
    // gives one True and two False, since one missing child shifts all that follow.
    for (size_t i = 0; i < std::max(childs1.size(), childs2.size()); ++i) {
        const std::string a = nameOf(childs1, i), b = nameOf(childs2, i);
        isGood &= a == b;
        report += "\t" + a + " (model1)\t\t" + b + " (model2)\t\t" + (a == b ? "True" : "False") + "\n";
    }
    if (isGood && debugOnlyFail) return;
    Log::Error("model1Childs.Count = " + std::to_string(childs1.size()) +
               ", model2Childs.Count = " + std::to_string(childs2.size()));
    Log::Error(report);
    Log::Error((isGood ? "GOOD! " : "FAIL! ") + model1->name.Text() + " and " + model2->name.Text());
}

DESCRIBE(CheckModelChilds, Component) {
    FIELDS(model1, model2);
}

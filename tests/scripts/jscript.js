// A language without arguments by reference answers events through EventParam.
var told = "";

function Trovel_Event(id) {
    if (id != -602) return;  // KeyDown
    told += Trovel.EventParam(-2) + " ";
    Trovel.EventParam(0) = 66;
}

function Trovel_KeyDown(KeyCode, Shift) {
    told += "key" + KeyCode;
}

Trovel.Enabled = true;
Host.Type("a");
Host.Check("the key that the first event changed", told, "KeyDown/-602( =65 , 0 ) key66");

// Enumerators ask for _NewEnum as a method.
var names = "";
Trovel.Columns.Add("One");
Trovel.Columns.Add("Two");
for (var each = new Enumerator(Trovel.Columns); !each.atEnd(); each.moveNext()) names += each.item().Caption;
Host.Check("an enumerator", names, "OneTwo");

// Another script runs once, and what it declares is there afterwards.
var files = new ActiveXObject("Scripting.FileSystemObject");
var path = files.BuildPath(files.GetSpecialFolder(2), "another.js");
var another = files.CreateTextFile(path, true);
another.Write("told += ' another'; function Twice(number) { return 2 * number; }");
another.Close();
told = "";
Host.Run(path);
Host.Check("another script", told + Twice(4), " another8");
files.DeleteFile(path);

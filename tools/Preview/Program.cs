using Quillmoor.Preview;

return Previews.Run(args);
